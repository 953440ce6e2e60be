using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>What drag sources and drop targets share.</summary>
public static class KZContext
{
    static readonly List<SceneObject> s_copies = [];

    static KZContext() => Game.Ended += s_copies.Clear;

    /// <summary>
    /// True while there is a copy that a drag source has made. Drop targets ignore every other drag, such as that of a list. A copy that is
    /// let go lives until the end of the frame, because some sources remove it before the target receives the drop.
    /// </summary>
    public static bool IsBeginDragGameObject
    {
        get
        {
            s_copies.RemoveAll(static copy => !copy);
            return s_copies.Count > 0;
        }
    }

    internal static void AddCopy(SceneObject copy) => s_copies.Add(copy);
}
