/*
 * Checks that a routine stays at a WaitForYesOrNo until it is answered, and that the message queue
 * gives its messages back in the order they went in.
 */
using System.Collections;
using Engine;
using Veltra.Framework;
using Xunit;

namespace Tests.client.core.dormant;

public sealed class MessageTests
{
    [Fact]
    public void A_routine_waits_for_the_answer()
    {
        using var game = new TestGame();
        var answer = new WaitForYesOrNo();
        var heard = "";
        new SceneObject().Add<Host>().Run(Ask());
        game.Step(3);
        Assert.Equal("", heard);
        // No is an answer too: it ends the wait, and one frame later the routine has read IsYes.
        answer.YesOrNo(false);
        game.Step();
        Assert.Equal("False", heard);

        IEnumerator Ask()
        {
            yield return answer;
            heard = answer.IsYes.ToString();
        }
    }

    sealed class Host : ScriptComponent;

    [Fact]
    public void Messages_come_out_in_their_order()
    {
        using var game = new TestGame();
        MessageQueue.Instance.Enqueue(new MessageBody(1, "text"));
        MessageQueue.Instance.Enqueue(new MessageBody(2, new byte[] { 3 }));
        var first = (MessageBody)MessageQueue.Instance.Dequeue()!;
        var second = (MessageBody)MessageQueue.Instance.Dequeue()!;
        Assert.Equal((1, "text", null), (first.GetMessageId(), first.GetMessageBody(), first.GetBytesBody()));
        Assert.Equal([3], second.GetBytesBody());
        // An empty queue gives null. Taking everything out also leaves nothing behind in the
        // shared instance.
        Assert.Null(MessageQueue.Instance.Dequeue());
    }
}
