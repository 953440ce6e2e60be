using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>The payload of an event. All of its handlers get the same object.</summary>
public sealed class KZSysEventCtx
{
    public int intParam1, intParam2;
    public string strParam1 = "", strParam2 = "", strParam3 = "";
    public List<object>? arrayParam1;
    public Action? cbParam1, cbParam2;

    /// <summary>Results that handlers return to the sender.</summary>
    public object[]? retResult;
}
