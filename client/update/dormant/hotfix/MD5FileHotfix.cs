using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using Engine;
using Veltra.Core.FileSystem;

namespace Veltra.Framework;

/// <summary>Updates plain files, which a version file lists with their MD5.</summary>
public sealed class MD5FileHotfix : AbstractHotfix<MD5FileHotfix>
{
    Dictionary<string, MD5FileInfo> _remote = [];

    /// <summary>The folder of the files in the outer package: empty, or ending in '/'.</summary>
    public string RelativePath { get; set; } = "";

    public override void Init() { }

    public override void Final() { }

    public override string GetVersionName() => "MD5Version.xml";

    public override string SwitchLocalFileName(string name) => OuterPackage.GetRealPath(RelativePath + name);

    public override string SwitchRemoteFileName(string name) => RootUri + name;

    public override List<string>? CompareVersion(string versionFile)
    {
        _remote = MD5Manager.DecodeMD5Version(versionFile);
        var local = Local();
        if (local is null) Log.Line($"{HotfixName}: no local version file, so all {_remote.Count} files are fetched");
        return [.. _remote.Values.Where(file => local?.GetValueOrDefault(file.Name)?.MD5 != file.MD5).Select(file => file.Name)];
    }

    protected override void Check(string name, Stream content)
    {
        if (_remote.TryGetValue(name, out var file) && Convert.ToHexStringLower(MD5.HashData(content)) != file.MD5)
            throw new InvalidDataException($"{name} doesn't have the MD5 of the version file");
    }

    Dictionary<string, MD5FileInfo>? Local()
    {
        try
        {
            return MD5Manager.DecodeMD5Version(SwitchLocalFileName(GetVersionName()));
        }
        catch (Exception)
        {
            // Missing or damaged: everything is fetched again.
            return null;
        }
    }
}
