/*
 * Declares the records that other records carry, all encoded by the reflection in Record. An
 * optional property's setter goes through Set, which stores the value and marks the bit of its id;
 * Write later leaves out optional fields whose bit is clear. The id is therefore given twice, in
 * the attribute and in the Set call, and the two must agree.
 */
using System.Collections.Generic;

namespace Message;

// Records that others carry.

public sealed class SystemInfo : Record
{
    [Opt(1)] public int MessageId { get; set => Set(ref field, value, 1); }
    [Opt(2)] public List<string>? Argv { get; set => Set(ref field, value, 2); }
    [Opt(3)] public TipLevel? TipLevel { get; set => Set(ref field, value, 3); }
}

public sealed class TipLevel : Record
{
    [Opt(1)] public sbyte Level { get; set => Set(ref field, value, 1); }
    [Opt(2)] public sbyte Second { get; set => Set(ref field, value, 2); }
}

public sealed class UserInfo : Record
{
    /// <summary>
    /// The constructor below suppresses the implicit one, so this is what still allows an empty
    /// record that Read can fill.
    /// </summary>
    public UserInfo()
    {
    }

    public UserInfo(string userId, string userName) => (UserId, UserName) = (userId, userName);

    /// <summary>
    /// Required fields have plain setters because Write passes them on whether or not their bit is
    /// marked. IsSet(1) thus stays false even after an assignment.
    /// </summary>
    [Req(1)] public string? UserId { get; set; }
    [Req(2)] public string? UserName { get; set; }
    [Opt(3)] public Dictionary<string, string>? Properties { get; set => Set(ref field, value, 3); }
}

public sealed class Properties : Record
{
    [Opt(1)] public Dictionary<string, string>? Props { get; set => Set(ref field, value, 1); }
}

public sealed class MailInfo : Record
{
    [Opt(10)] public long Id { get; set => Set(ref field, value, 10); }
    [Opt(20)] public int SenderCharId { get; set => Set(ref field, value, 20); }
    [Opt(30)] public string? SenderCharName { get; set => Set(ref field, value, 30); }
    [Opt(40)] public int CreateTime { get; set => Set(ref field, value, 40); }
    [Opt(50)] public string? Title { get; set => Set(ref field, value, 50); }
    [Opt(60)] public string? Content { get; set => Set(ref field, value, 60); }
    /// <summary>
    /// Id 70 would not fit a 64-bit mask; the 128 bits of Record's mask hold it.
    /// </summary>
    [Opt(70)] public MailState State { get; set => Set(ref field, value, 70); }
}

public sealed class Header : Record
{
    [Opt(1)] public int OrderId { get; set => Set(ref field, value, 1); }
    [Opt(2)] public string? Sk { get; set => Set(ref field, value, 2); }
}

public sealed class QuickLogin : Record
{
    [Opt(1)] public string? DeviceId { get; set => Set(ref field, value, 1); }
}

public sealed class UserPasswordLogin : Record
{
    [Opt(1)] public string? Username { get; set => Set(ref field, value, 1); }
    [Opt(2, Secret = true)] public string? Password { get; set => Set(ref field, value, 2); }
}
