using System.Collections.Generic;

namespace Message;

// The client's requests to the game server.

public sealed class CSLoginMsg : Record
{
    public CSLoginMsg()
    {
    }

    public CSLoginMsg(string deviceId, int gsId, string clientVersion)
    {
        DeviceId = deviceId;
        GsId = gsId;
        ClientVersion = clientVersion;
    }

    [Req(1)] public string? DeviceId { get; set; }
    [Req(2)] public int GsId { get; set; }
    [Req(3)] public string? ClientVersion { get; set; }
}

public sealed class CSGetPropertiesMsg : Record
{
    [Opt(1)] public HashSet<string>? Props { get; set => Set(ref field, value, 1); }
}

public sealed class CSSetPropertiesMsg : Record
{
    public CSSetPropertiesMsg()
    {
    }

    public CSSetPropertiesMsg(Dictionary<string, string> props) => Props = props;

    [Req(1)] public Dictionary<string, string>? Props { get; set; }
}

public sealed class CSRegisterMsg : Record
{
    [Opt(1)] public string? Username { get; set => Set(ref field, value, 1); }
}

public sealed class CSCreateNewCharMsg : Record
{
    [Opt(1)] public string? CharName { get; set => Set(ref field, value, 1); }
    [Opt(2)] public string? HeadIcon { get; set => Set(ref field, value, 2); }
}

public sealed class CSSampleMsg : Record
{
    [Opt(1)] public string? CharName { get; set => Set(ref field, value, 1); }
}

public sealed class CSPingMsg : Record;
