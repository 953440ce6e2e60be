using System.Collections.Generic;
using Veltra.Framework;

namespace Veltra.Core.FileSystem;

/// <summary>The virtual paths of the files that are to be copied out of the app package.</summary>
public sealed class OtherFileList
{
    public List<string> m_ListFileName = [];

    public static OtherFileList Deserialize() =>
        StoredObject.Read<OtherFileList>(AppPackage.ReadAll(InnerPackage.Entry("VeltraSetting/OtherFileList")));
}
