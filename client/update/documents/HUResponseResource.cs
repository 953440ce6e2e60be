using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>The published versions of the game's content.</summary>
public sealed class HUResponseResource
{
    public int status = -1;
    public List<ResourceRef?>? resources;

    /// <summary>The highest version for that environment; the first one if several are equal.</summary>
    public ResourceRef? GetLastestRes(HotUpdater2Utils.EnvType env) =>
        resources?.Where(resource => resource?.GetResEnvType() == env).MaxBy(static resource => resource!.version);

    public sealed class ResourceRef
    {
        public int version = -1, mark = -1;

        /// <summary>Where its indexes are: "address|backup;address|backup". The backups are optional.</summary>
        public string url = "";

        public HotUpdater2Utils.EnvType GetResEnvType() =>
            Utils.TestBitMask(mark, 2) ? HotUpdater2Utils.EnvType._PRODUCTION
            : Utils.TestBitMask(mark, 1) ? HotUpdater2Utils.EnvType._TEST
            : HotUpdater2Utils.EnvType._TEMP;
    }
}
