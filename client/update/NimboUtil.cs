using System;
using System.IO;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Engine;
using KZ;

namespace Nimbo;

/// <summary>The build's version, the JSON of the update's documents and databases, and the update service's certificate.</summary>
public static class NimboUtil
{
    static readonly JsonSerializerOptions s_format = new()
    {
        IncludeFields = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { NullKeepsDefault } },
    };

    static string? s_resServerPath;
    static int s_nVer = 1;
    static bool b_sIsInitCert;

    static NimboUtil() => Game.Ended += static () =>
    {
        s_resServerPath = null;
        s_nVer = 1;
        b_sIsInitCert = false;
    };

    /// <summary>The address of the version-index service.</summary>
    public static string ResServerPath =>
        s_resServerPath ?? $"http://{Deployment.Current.DevelopmentHost}:8011/ResServer/GetVersionIndex?";

    public static void SetBinVersion(int version) => s_nVer = version;

    public static int GetBinVersion() => s_nVer;

    public static void NimboConfigInit(string? path)
    {
        if (!string.IsNullOrEmpty(path)) s_resServerPath = path;
    }

    public static string GetCommonIndexURL(NimboResInfo.ResourceInstance? instance = null) => IndexUrl("common", instance);

    public static string GetPlatformIndexURL(NimboResInfo.ResourceInstance? instance = null) => IndexUrl("android", instance);

    /// <summary>The value as JSON; "", with a warning, when it can't be serialized.</summary>
    public static string SerializeObject(object? value) => OrWarn(() => JsonSerializer.Serialize(value, s_format), "");

    /// <summary>Writes the file atomically; false, with a warning, when that fails.</summary>
    public static bool SerializeObjectToPath(string path, object? value) => OrWarn(() =>
    {
        WholeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(value, s_format));
        return true;
    }, false);

    /// <summary>Null for an empty text. Also null, with an error in the log, when any member of the JSON doesn't fit the type.</summary>
    public static T? DeserializeObject<T>(string? text) where T : class => string.IsNullOrEmpty(text) ? null : OrWarn(() =>
    {
        try { return JsonSerializer.Deserialize<T>(text.AsSpan().TrimStart('\uFEFF'), s_format); }
        catch (JsonException e)
        {
            Log.Error($"Not a {typeof(T).Name}: {e.Message}");
            return null;
        }
    }, null);

    public static T? DeserializeObjectFromPath<T>(string path) where T : class =>
        File.Exists(path) ? DeserializeObject<T>(OrWarn(() => File.ReadAllText(path), "")) : null;

    /// <summary>Pins the update service's self-signed certificate. After a failure the next call retries.</summary>
    public static void InitSelfSignedVerifyCert()
    {
        if (b_sIsInitCert || Deployment.Current.UpdateCertificate is not { Length: > 0 } pem) return;
        try
        {
            Certificates.Pin(pem);
            b_sIsInitCert = true;
        }
        catch (Exception e) { Log.Error($"InitSelfSignedVerifyCert ____{e}"); }
    }

    public static bool MyRemoteCertificateValidationCallback(
        object? sender, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors errors) =>
        Certificates.Accepts(certificate, errors);

    static string IndexUrl(string type, NimboResInfo.ResourceInstance? instance) =>
        $"{ResServerPath}type={type}&curResVersion={instance?.version ?? 1}";

    static T OrWarn<T>(Func<T> work, T otherwise)
    {
        try { return work(); }
        catch (Exception e)
        {
            Log.Warning(e.ToString());
            return otherwise;
        }
    }

    /// <summary>Services write null for missing values. A member of a non-nullable reference type then keeps its default.</summary>
    static void NullKeepsDefault(JsonTypeInfo type)
    {
        foreach (var member in type.Properties)
        {
            if (member.IsSetNullable || member.PropertyType.IsValueType || member.Set is not { } set) continue;
            member.Set = (record, value) =>
            {
                if (value is not null) set(record, value);
            };
        }
    }
}
