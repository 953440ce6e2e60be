/*
 * Pairs a fixed id with a replaceable body.
 */
namespace Veltra.Framework;

public class MessageBody(int msgId, object? mv) : IMessage
{
    object? _messageBody = mv;

    public int GetMessageId() => msgId;

    public object? GetMessageBody() => _messageBody;

    public void SetMessageBody(object? body) => _messageBody = body;

    /// <summary>Null when the body is something else.</summary>
    public byte[]? GetBytesBody() => _messageBody as byte[];

    /// <summary>
    /// Shares one field with SetMessageBody, so each overwrites the other; the array is kept by
    /// reference.
    /// </summary>
    public void SetBytesBody(byte[]? body) => _messageBody = body;
}
