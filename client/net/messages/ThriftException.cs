using System;

namespace Veltra.Framework.Network.Thrift;

/// <summary>A record can't be decoded or encoded.</summary>
public sealed class ThriftException(ThriftException.Kind kind, string message = "") : Exception(message)
{
    public enum Kind
    {
        InvalidData = 1,
        DepthLimit = 6,
    }

    public Kind Type { get; } = kind;
}
