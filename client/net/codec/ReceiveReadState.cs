namespace Veltra.Framework.Network;

/// <summary>Which part of a frame is read next.</summary>
public enum ReceiveReadState
{
    Receiver = 0,
    Id = 1,
    BodyLength = 2,
    Body = 3,
    Done = 4,
}
