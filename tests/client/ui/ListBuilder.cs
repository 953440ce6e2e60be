using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;

namespace Tests;

static class ListBuilder
{
    /// <summary>A list "List" whose cells go below "List/Rows", behind one heading. Its pool keeps three.</summary>
    public static UIBaseList Around(SceneObject cell)
    {
        var root = new SceneObject("List");
        root.SetActive(false);
        var list = root.Add<UIBaseList>();
        list.contentPanel = Below(root.Transform, "Rows");
        list.objectPool = Below(root.Transform, "Pool").Object.Add<UISimpleObjectPool>();
        list.fixedChildCount = 1;
        list.objectPool.prefab = cell;
        list.objectPool.maxCount = 3;
        Below(list.contentPanel, "Heading");
        root.SetActive(true);
        return list;
    }

    /// <summary>A template for cells. It is inactive, so that only its copies start.</summary>
    public static SceneObject Cell<T>() where T : Component, new()
    {
        var cell = new SceneObject("Cell");
        cell.SetActive(false);
        cell.Add<T>();
        return cell;
    }

    public static IEnumerable<Transform> Rows(this UIBaseList list) =>
        Enumerable.Range(0, list.contentPanel.ChildCount).Select(list.contentPanel.GetChild);

    static Transform Below(Transform parent, string name)
    {
        var child = new SceneObject(name).Transform;
        child.Parent = parent;
        return child;
    }
}
