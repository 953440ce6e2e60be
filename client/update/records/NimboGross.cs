using System.Collections.Generic;
using System.Text.Json.Serialization;
using KZ;

namespace Nimbo;

/// <summary>An index document: the files that the update service offers, by package, and where it has them.</summary>
public sealed class NimboGross
{
    public List<NimboFilePackage?> NimboIndexCollection = [];
    public string NimboGrossName = "Gross";
    public string NimboServerPath = $"http://{Deployment.Current.DevelopmentHost}:8011/resourceDir/";

    /// <summary>Base addresses separated by ';'.</summary>
    public string NimboServerBackupPath = "";

    /// <summary>Appended to each base address, after a '/'.</summary>
    public string NimboRelatedPath = "";

    public int NimboVersion;

    [JsonIgnore]
    public List<NimboFilePackage?> FilePackages => NimboIndexCollection;
}
