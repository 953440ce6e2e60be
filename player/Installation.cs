using System;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json;
using Engine;
using KZ;
using Nimbo;
using Services;

namespace Player;

/// <summary>Where the game finds its services, and what it may do to reach them. The player, tests and measures all use it.</summary>
public sealed record Installation
{
    public Deployment Deployment { get; init; } = new();
    public bool AllowPlainHttp { get; init; }
    public string[] StoreSchemes { get; init; } = [];

    /// <summary>Samples a pixel for anti-aliasing; null leaves the choice to the engine.</summary>
    public int? Samples { get; init; }

    /// <summary>Whether no services are named, so that local ones must be used.</summary>
    public bool NeedsServices => Deployment.UpdateService == "";

    /// <summary>Reads the package's settings. A variable such as VELTRA_UPDATE_SERVICE overrides the setting UpdateService.</summary>
    /// <exception cref="FormatException">Names the setting or variable that is wrong, and why.</exception>
    public static Installation Read(Func<string, string?> variables)
    {
        var usual = new Deployment();
        var deployment = new Deployment
        {
            UpdateService = Value(nameof(usual.UpdateService), "", BaseAddresses),
            OperatorService = Value(nameof(usual.OperatorService), "", Address),
            UpdateCertificate = Value(nameof(usual.UpdateCertificate), "", Certificate),
            OperatorAppId = Value(nameof(usual.OperatorAppId), usual.OperatorAppId, WholeNumber),
            OperatorAppKey = Value(nameof(usual.OperatorAppKey), "", text => text),
            OperatorPushKey = Value(nameof(usual.OperatorPushKey), "", text => text),
            OperatorAppSecret = Value(nameof(usual.OperatorAppSecret), "", text => text),
            PaymentResult = Value(nameof(usual.PaymentResult), usual.PaymentResult, Address),
            DevelopmentHost = Value(nameof(usual.DevelopmentHost), usual.DevelopmentHost, HostName),
            DevelopmentServer = Value(nameof(usual.DevelopmentServer), "", HostAndPort),
            HotfixAddress = Value(nameof(usual.HotfixAddress), "", Folder),
            HotfixUser = Value(nameof(usual.HotfixUser), usual.HotfixUser, text => text),
            HotfixPassword = Value(nameof(usual.HotfixPassword), "", text => text),
            OverlayCode = Value<int[]?>(nameof(usual.OverlayCode), null, TapCounts),
            WhiteListCode = Value<int[]?>(nameof(usual.WhiteListCode), null, TapCounts),
            AllowPlainFtp = Value(nameof(usual.AllowPlainFtp), false, Flag),
        };
        if ((deployment.UpdateService == "") != (deployment.OperatorService == ""))
            throw new FormatException(
                "UpdateService and OperatorService go together: set both, or neither to play with the local services");
        return new()
        {
            Deployment = deployment,
            AllowPlainHttp = Value(nameof(AllowPlainHttp), false, Flag),
            StoreSchemes = Value(nameof(StoreSchemes), [], Schemes),
            Samples = Value<int?>(nameof(Samples), null, text => SampleCount(text)),
        };

        T Value<T>(string key, T otherwise, Func<string, T> read)
        {
            var variable = "VELTRA_" + JsonNamingPolicy.SnakeCaseUpper.ConvertName(key);
            var (source, text) = variables(variable) is { } set ? (variable, set) : ("The setting " + key, Settings.Get(key));
            try { return text == "" ? otherwise : read(text); }
            catch (FormatException e) { throw new FormatException($"{source}: {e.Message}"); }
        }
    }

    public Installation With(LocalServices services) => this with
    {
        Deployment = Deployment with
        {
            UpdateService = services.UpdateAddresses,
            UpdateCertificate = services.CertificatePem,
            OperatorService = services.Address,
        },
    };

    /// <summary>To be called between the start of the game and its first frame. The settings last until the game ends.</summary>
    public Phone Apply()
    {
        Deployment.Current = Deployment;
        NimboUtil.InitSelfSignedVerifyCert(); // also for a scene without a start screen, where the operator may be called
        Http.AllowPlain = AllowPlainHttp;
        if (Samples is { } samples) Quality.Samples = samples;
        Application.LinkSchemes.UnionWith(["market", .. StoreSchemes]);
        return Phone.Install(Deployment.OperatorService);
    }

    static int WholeNumber(string text) => int.TryParse(text, out var number) ? number : throw Expected("a whole number", text);

    static bool Flag(string text) => bool.TryParse(text, out var on) ? on : throw Expected("true or false", text);

    static string HostName(string text) => Uri.CheckHostName(text) != 0 ? text : throw Expected("a host's name", text);

    static string HostAndPort(string text) =>
        Uri.TryCreate("tcp://" + text, UriKind.Absolute, out var address) && address.Authority.Equals(text, StringComparison.OrdinalIgnoreCase)
            ? text
            : throw Expected("a host with or without a port", text);

    static string Address(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            ? text
            : throw Expected("an address that begins with https:// or http://", text);

    static string Folder(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme == "ftp" && text.EndsWith('/')
            ? text
            : throw Expected("an address that begins with ftp:// and ends in '/'", text);

    /// <summary>Each must be in lower case and end in '/', because the game appends a document's name and lower-cases the whole.</summary>
    static string BaseAddresses(string text) =>
        text.Split('|').Select(Address).FirstOrDefault(address => !address.EndsWith('/') || address.Any(char.IsUpper)) is { } wrong
            ? throw Expected("an address in lower case that ends in '/'", wrong)
            : text;

    static string Certificate(string file)
    {
        try
        {
            using var certificate = X509Certificate2.CreateFromPem(File.ReadAllText(file));
            return certificate.ExportCertificatePem();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException)
        {
            throw new FormatException($"no certificate can be read from {file}: {e.Message}");
        }
    }

    static string[] Schemes(string text)
    {
        var names = text.Split(',', StringSplitOptions.TrimEntries);
        foreach (var name in names)
            if (!Uri.CheckSchemeName(name)) throw Expected("names of link schemes with commas between them", name);
        return names;
    }

    /// <summary>An access code is a secret, so the message leaves the value out.</summary>
    static int[] TapCounts(string text)
    {
        const int MostTaps = 31;
        var counts = Array.ConvertAll(text.Split(',', StringSplitOptions.TrimEntries), static part =>
            int.TryParse(part, NumberStyles.None, null, out var count) ? Math.Min(count, MostTaps + 1) : MostTaps + 1);
        return counts.Length == 4 && counts.Sum() is > 0 and <= MostTaps
            ? counts
            : throw new FormatException($"expected four tap counts with commas between them, 1 to {MostTaps} taps in all");
    }

    static int SampleCount(string text) =>
        int.TryParse(text, out var count) && count is 1 or 2 or 4 or 8 ? count : throw Expected("1, 2, 4 or 8", text);

    static FormatException Expected(string what, string found) => new($"expected {what}, found \"{found}\"");
}
