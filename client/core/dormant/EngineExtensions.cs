using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

namespace Veltra.Framework;

/// <summary>The framework's helpers for objects, components and routines.</summary>
public static class EngineExtensions
{
    /// <summary>The object's component of that type, switched on; adds one when there is none.</summary>
    public static T UniqueAddComponent<T>(this SceneObject obj) where T : Component, new()
    {
        var component = obj.Get<T>();
        if (!component) return obj.Add<T>();
        if (component is Behaviour behaviour) behaviour.Enabled = true;
        return component;
    }

    /// <summary>Appends the components on a node and below it, inactive ones too, parents first.</summary>
    public static void FindChilds<T>(this Transform node, List<T> list) where T : Component => node.GetAllBelow(list, inactive: true);

    public static List<T> FindAllChild<T>(this Transform node) where T : Component
    {
        var found = new List<T>();
        node.FindChilds(found);
        return found;
    }

    /// <summary>Calls back after some game time; at once when that is 0 or less.</summary>
    public static void WaitForSecondsExt(this ScriptComponent component, float duration, Action? del)
    {
        component.Run(Wait());

        IEnumerator Wait()
        {
            for (; duration > 0; duration -= Time.Delta) yield return null;
            del?.Invoke();
        }
    }

    /// <summary>Calls back after that many frames; at once when there are none.</summary>
    public static void WaitForNextFramesExt(this ScriptComponent component, int frameCnt, Action? del)
    {
        component.Run(Wait());

        IEnumerator Wait()
        {
            for (; frameCnt > 0; frameCnt--) yield return null;
            del?.Invoke();
        }
    }

    /// <summary>Puts the target below the parent, at its place, unturned and unscaled.</summary>
    /// <param name="checkParentChanged">Has no effect.</param>
    public static void IdentityTransform(this Transform parent, Transform target, bool checkParentChanged = false)
    {
        target.SetParent(parent);
        target.LocalPosition = Vector3.Zero;
        target.LocalRotation = Quaternion.Identity;
        target.LocalScale = Vector3.One;
    }

    public static bool IsInScreen(this Transform node) => IsInScreen(node.Position);

    /// <summary>Whether a position, counted in pixels from the middle of the screen, lies on it.</summary>
    public static bool IsInScreen(Vector3 position) =>
        Math.Abs(position.x) < Screen.Width / 2 && Math.Abs(position.y) < Screen.Height / 2;

    /// <summary>Destroys an object in this frame or after some seconds.</summary>
    public static void DestroyObject(EngineObject? obj, float delay = 0) => SceneObject.Destroy(obj, Math.Max(delay, 0));
}
