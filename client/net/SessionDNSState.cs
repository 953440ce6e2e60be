using System;
using System.Net;

namespace Veltra.Framework.Network;

/// <summary>The addresses of a host and how many of them were tried.</summary>
public sealed class SessionDNSState
{
    public string host = "";
    public int port;
    public DateTime reqTime, rspTime;
    public IPAddress[]? addresses;
    int _idx;

    public bool HasMorePossibility => _idx < addresses?.Length;

    /// <summary>A negative index means the next untried address. Null when there is no such address.</summary>
    public IPAddress? GetAddress(int index)
    {
        if (index < 0) index = _idx;
        if (addresses == null || index >= addresses.Length) return null;
        _idx++;
        return addresses[index];
    }

    public void Reset()
    {
        host = "";
        port = 0;
        addresses = null;
        reqTime = rspTime = default;
    }
}
