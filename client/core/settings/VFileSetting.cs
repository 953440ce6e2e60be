using System.Collections.Generic;
using System.Linq;
using Veltra.Collections;

namespace Veltra.Framework;

/// <summary>The folders that a build of the virtual file system takes in and leaves out. The running game doesn't ask for them.</summary>
public sealed class VFileSetting : ISetting
{
    public ObservableList<string?> m_listCustomIncludeBuildPath = [], m_listCustomExcludeBuildPath = [];

    public void Initialize()
    {
        Watch(m_listCustomIncludeBuildPath ??= []);
        Watch(m_listCustomExcludeBuildPath ??= []);
    }

    /// <summary>Takes out the paths that an earlier equal one, or one of a folder above, already covers.</summary>
    public static void _SimplifyPaths(IList<string?> paths)
    {
        VeltraUtil.StripRepeat(paths);
        foreach (string child in PathUtil.GetChildPaths(paths)) paths.Remove(child);
    }

    /// <summary>An entry that is changed into a path which another one covers is emptied.</summary>
    void Watch(ObservableList<string?> paths)
    {
        paths.onChanged += () => SettingManager.SetDirty(this);
        paths.onReplaced += (index, path) =>
        {
            if (!string.IsNullOrEmpty(path) && paths.Where((_, at) => at != index).Any(other => other == path || PathUtil.IsChildPath(path, other)))
                paths[index] = null;
        };
    }
}
