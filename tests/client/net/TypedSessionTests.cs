/*
 * Checks the typed Thrift session against a running GameServer, and the mapping between message
 * ids and records. The session test runs frames through Talk.Until; Talk.Frame catches what a
 * frame throws and keeps it in the static Talk.Raised, which the test clears before it connects.
 * The mapping test needs neither.
 */
using System;
using Message;
using Services;
using Veltra.Framework;
using Veltra.Framework.Network;
using Veltra.Framework.Network.LuaThrift;
using Veltra.Framework.Network.Thrift;
using Xunit;

using Mapping = Veltra.Framework.Network2.Thrift.ThriftMapping;

namespace Tests;

public sealed class TypedSessionTests
{
    [Fact]
    public void It_connects_sends_nothing_and_ends_with_the_first_frame()
    {
        using var game = new TestGame();
        using var server = GameServer.Start(0, 0);
        int received = 0;
        server.Received += (_, _) => received++;
        Talk.Raised = null;
        var session = new ThriftSession();
        session.Connect("127.0.0.1", server.LoginEndPoint.Port, null);
        Assert.True(Talk.Until(session.IsConnected));

        var sender = Assert.IsType<ThriftSender>(session.GetCurrentSender());
        // The throw comes before anything is queued, so the sender is still empty afterwards.
        Assert.Throws<NotImplementedException>(() => sender.SendThriftMsg(new CSPingMsg()));
        Assert.True(sender.IsEmpty);

        // The scripts' sender gets an answer out of the server.
        var other = new LuaThriftSender();
        session.RegisterSender(other);
        other.Send(ClientMessageIdConstants.CS_PING, 1, [0]);
        // The server's answer makes the update throw; Talk.Frame catches that, so it shows only in
        // Raised.
        Assert.True(Talk.Until(() => Talk.Raised != null));
        Assert.IsType<NotImplementedException>(Talk.Raised);
        Assert.False(session.IsConnected());
        // The ping of the scripts' sender arrived, and nothing from the typed one.
        Assert.Equal(1, received);
    }

    [Fact]
    public void The_complete_mapping_knows_six_records()
    {
        foreach (int id in (int[])[100001, 100002, 100003, 200001, 200002, 200003])
            Assert.Equal(id, Mapping.GetMsgID(Mapping.MsgFactory(id)));
        Assert.Equal("Thrift msg name[CSPingMsg] don't have corresponding id.",
            Assert.Throws<VeltraException>(() => Mapping.GetMsgID(new CSPingMsg())).Message);
        Assert.Equal("Thrift msg id[100010] don't have corresponding msg.",
            Assert.Throws<VeltraException>(() => Mapping.MsgFactory(100010)).Message);
    }
}
