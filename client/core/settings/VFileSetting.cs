using System.Collections.Generic;
using System.Linq;
using Veltra.Collections;

namespace Veltra.Framework;

/// <summary>The folders that a build of the virtual file system includes and excludes. The running game doesn't use them.</summary>
public sealed class VFileSetting : ISetting
{
    public ObservableList<string?> m_listCustomIncludeBuildPath = [], m_listCustomExcludeBuildPath = [];

    public void Initialize()
    {
        Watch(m_listCustomIncludeBuildPath ??= []);
        Watch(m_listCustomExcludeBuildPath ??= []);
    }

    /// <summary>Removes duplicates, and paths below another path of the list.</summary>
    public static void _SimplifyPaths(IList<string?> paths)
    {
        VeltraUtil.StripRepeat(paths);
        foreach (string child in PathUtil.GetChildPaths(paths)) paths.Remove(child);
    }

    /// <summary>Marks the setting dirty on each change, and clears an entry that is changed to a path which another entry covers.</summary>
    void Watch(ObservableList<string?> paths)
    {
        paths.onChanged += () => SettingManager.SetDirty(this);
        paths.onReplaced += (index, path) =>
        {
            if (string.IsNullOrEmpty(path)) return;
            var others = paths.Where((_, at) => at != index);
            if (others.Any(other => other == path || PathUtil.IsChildPath(path, other))) paths[index] = null;
        };
    }
}
