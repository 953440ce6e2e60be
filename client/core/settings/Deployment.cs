using Engine;

namespace KZ;

/// <summary>The addresses and keys of the services, which differ between installations. Set before the first frame.</summary>
public sealed record Deployment
{
    static Deployment() => Game.Ended += static () => Current = new();

    public static Deployment Current { get; set; } = new();

    /// <summary>Base addresses with '|' between them, each in lower case and ending in '/'.</summary>
    public string UpdateService { get; init; } = "";

    /// <summary>A self-signed certificate that is accepted from the update service, as PEM text.</summary>
    public string UpdateCertificate { get; init; } = "";

    public string OperatorService { get; init; } = "";
    public int OperatorAppId { get; init; } = 47;
    public string OperatorAppKey { get; init; } = "";
    public string OperatorPushKey { get; init; } = "";
    public string OperatorAppSecret { get; init; } = "";

    /// <summary>Where the operator reports payments.</summary>
    public string PaymentResult { get; init; } = "http://127.0.0.1/game-manager/tw/recharge.action";

    /// <summary>The host for the files of an update index that names no server.</summary>
    public string DevelopmentHost { get; init; } = "127.0.0.1";

    /// <summary>Host of the server for the development login, with a port if it isn't 8889. Empty for none.</summary>
    public string DevelopmentServer { get; init; } = "";

    /// <summary>The remote folder of the hot fix of bundles, ending in '/'.</summary>
    public string HotfixAddress { get; init; } = "";

    public string HotfixUser { get; init; } = "Anonymous";
    public string HotfixPassword { get; init; } = "";

    /// <summary>
    /// The access codes of the start screen's hidden commands: how often each corner is tapped. Null switches a command off.
    /// </summary>
    public int[]? OverlayCode { get; init; }

    /// <inheritdoc cref="OverlayCode"/>
    public int[]? WhiteListCode { get; init; }

    /// <summary>Lets the FTP client connect without TLS.</summary>
    public bool AllowPlainFtp { get; init; }

    /// <summary>Keeps the keys and codes out of logs.</summary>
    public override string ToString() => nameof(Deployment);
}
