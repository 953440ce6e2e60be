/*
 * Gives a message an id, whatever its body; MessageQueue carries these.
 */
namespace Veltra.Framework;

public interface IMessage
{
    int GetMessageId();
}
