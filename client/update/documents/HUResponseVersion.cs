using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>The version document: which clients may still play, and where to get a newer one.</summary>
public sealed class HUResponseVersion
{
    public int status;
    public List<Version?>? clientVersionInfos;

    /// <summary>The first complete entry, which applies to every client.</summary>
    Version? Rule => clientVersionInfos?.Find(static entry => entry is { allowMinVersion.Length: > 0, curMaxVersion.Length: > 0 });

    public bool IsVersionInfoValid() => status == 200 && Rule is { } rule && rule.allowMinVersion.AsSpan().ContainsAnyExcept('_');

    /// <summary>
    /// Call only on a valid document. A client that is too old still passes if the document has no entry for the newest build.
    /// </summary>
    public bool IsVersionCheckPass(string clientVersion, out string url, out string marketUrl)
    {
        var rule = Rule!;
        string lowest = rule.allowMinVersion.Split('_', StringSplitOptions.RemoveEmptyEntries)[^1];
        bool isTooOld = ConvertHelper.UnsafeAToI(clientVersion) < ConvertHelper.UnsafeAToI(lowest);
        var newest = isTooOld ? clientVersionInfos!.Find(entry => entry?.internalCode == rule.curMaxVersion) : null;
        url = newest?.url ?? "";
        marketUrl = newest?.marketUrl ?? "";
        return newest is null;
    }

    public sealed class Version
    {
        public string internalCode = "", version = "";

        /// <summary>The download page, and a store address as <see cref="HotUpdateMarket"/> reads it.</summary>
        public string url = "", marketUrl = "";

        public bool isMinVersion;

        /// <summary>Fields separated by '_'. The digits of the last one are the lowest version allowed.</summary>
        public string allowMinVersion = "";

        /// <summary>The internal code of the newest build.</summary>
        public string curMaxVersion = "";
    }
}
