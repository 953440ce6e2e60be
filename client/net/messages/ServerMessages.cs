/*
 * Declares the bodies that the server sends, each a Record whose marked properties define its
 * encoding. Ids are unique only within one record, and the fields are written in ascending id,
 * whatever the order of declaration. Several replies carry an optional SystemInfo under their
 * lowest id, beside or instead of a result.
 */
using System.Collections.Generic;

namespace Message;

// The game server's replies and notifications.

public sealed class SCLoginMsg : Record
{
    [Opt(1)] public SystemInfo? FailSystemInfo { get; set => Set(ref field, value, 1); }
    [Opt(2)] public UserInfo? UserInfo { get; set => Set(ref field, value, 2); }
}

public sealed class SCGetPropertiesMsg : Record
{
    [Opt(1)] public SystemInfo? FailSystemInfo { get; set => Set(ref field, value, 1); }
    [Opt(2)] public Properties? Props { get; set => Set(ref field, value, 2); }
}

public sealed class SCSetPropertiesMsg : Record
{
    [Opt(1)] public SystemInfo? FailSystemInfo { get; set => Set(ref field, value, 1); }
}

public sealed class SCCreateNewCharMsg : Record
{
    [Opt(1)] public SystemInfo? FailSystemInfo { get; set => Set(ref field, value, 1); }
}

public sealed class SCSystemInfoMsg : Record
{
    /// <summary>
    /// Needed beside the constructor below, so that an empty instance can be made and then read
    /// into.
    /// </summary>
    public SCSystemInfoMsg()
    {
    }

    public SCSystemInfoMsg(SystemInfo systemInfo) => SystemInfo = systemInfo;

    /// <summary>
    /// Read throws if field 1 is missing, whereas the FailSystemInfo of the other replies may be
    /// absent.
    /// </summary>
    [Req(1)] public SystemInfo? SystemInfo { get; set; }
}

public sealed class SCSampleMsg : Record
{
    [Opt(10)] public SystemInfo? FailSystemInfo { get; set => Set(ref field, value, 10); }
    [Opt(20)] public string? ServerResponse { get; set => Set(ref field, value, 20); }
}

public sealed class SCServerInfoMsg : Record
{
    [Opt(10)] public long CurrentServerTime { get; set => Set(ref field, value, 10); }
    [Opt(20)] public List<bool>? SwitchList { get; set => Set(ref field, value, 20); }
}

public sealed class SCCharacterInfoMsg : Record
{
    [Opt(30)] public int CharId { get; set => Set(ref field, value, 30); }
    [Opt(40)] public string? Name { get; set => Set(ref field, value, 40); }
    [Opt(42)] public string? HeadIcon { get; set => Set(ref field, value, 42); }
    [Opt(60)] public int Level { get; set => Set(ref field, value, 60); }
    [Opt(70)] public int Exp { get; set => Set(ref field, value, 70); }
    /// <summary>
    /// An assigned 0 is still written, because the set bit decides and not the value. IsSet(80)
    /// tells it from a Gold that was never assigned.
    /// </summary>
    [Opt(80)] public int Gold { get; set => Set(ref field, value, 80); }
    [Opt(90)] public int Ib { get; set => Set(ref field, value, 90); }
    [Opt(100)] public int FreeIb { get; set => Set(ref field, value, 100); }
}

/// <summary>
/// Without fields, Write emits just the Stop byte, and Read skips any field before it.
/// </summary>
public sealed class SCPingMsg : Record;

public sealed class SCEnterGameMsg : Record;

public sealed class SCNoticeCreateNewCharMsg : Record;
