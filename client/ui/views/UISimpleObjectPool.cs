using System.Collections.Generic;
using Engine;
using Veltra.Framework;

namespace KZ;

/// <summary>Keeps spare copies of one template hidden below itself, and hands out the one that was returned last.</summary>
public sealed class UISimpleObjectPool : ScriptComponent
{
    /// <summary>The most copies that are kept; further returned ones are destroyed.</summary>
    public int maxCount = 50;

    public SceneObject prefab = null!;

    [NotSaved] public float itemWidth;

    readonly Stack<PooledObject> inactiveInstances = [];

    /// <summary>A spare copy or a new one. The caller sets its parent.</summary>
    public SceneObject GetObject(bool needShow)
    {
        var copy = TakeKept();
        if (!copy)
        {
            copy = SceneObject.Copy(prefab);
            copy.Add<PooledObject>().pool = this;
        }
        copy.SetActive(needShow);
        return copy;
    }

    /// <summary>
    /// Keeps or destroys the object; either way it has left its parent on return. A copy from elsewhere is always destroyed.
    /// </summary>
    public void ReturnObject(SceneObject? toReturn)
    {
        if (!toReturn) return;
        var mark = toReturn.Get<PooledObject>();
        if (!mark || mark.pool != this || !mark.IsKept && inactiveInstances.Count >= maxCount)
        {
            SceneObject.DestroyNow(toReturn);
            return;
        }
        if (mark.IsKept) Logger.LogErr($"{GOUtil.GetAllPath(toReturn)} was returned to its pool twice");
        else inactiveInstances.Push(mark);
        mark.IsKept = true;
        toReturn.Transform.SetParent(Transform, keepWorld: false);
        toReturn.SetActive(false);
    }

    public float GetItemWidth() => itemWidth = prefab.Get<RectTransform>()!.Rect.width;

    SceneObject? TakeKept()
    {
        while (inactiveInstances.TryPop(out var kept))
        {
            // Its last user may have destroyed it since.
            if (!kept) continue;
            kept.IsKept = false;
            return kept.Object;
        }
        return null;
    }
}
