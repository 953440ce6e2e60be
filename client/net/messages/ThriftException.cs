using System;

namespace Veltra.Framework.Network.Thrift;

/// <summary>Bytes that are no record, or a record that can't become bytes.</summary>
public sealed class ThriftException(ThriftException.Kind kind, string message = "") : Exception(message)
{
    public enum Kind
    {
        InvalidData = 1,
        DepthLimit = 6,
    }

    public Kind Type { get; } = kind;
}
