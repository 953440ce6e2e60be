using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A part of a scene object. Engine components hook into its life through the internal calls at the end.</summary>
public abstract partial class Component : EngineObject
{
    [Flags]
    internal enum Stage : byte { None = 0, Created = 1, On = 2, Starting = 4, Started = 8, Leaving = 16, Creating = 32, Removed = 64 }

    internal SceneObject Owner = null!;
    internal Stage Reached;

    public SceneObject Object { get { RequireAlive(); return Owner; } }
    public Transform Transform { get { RequireAlive(); return Owner.TransformField; } }

    /// <summary>A component has the name of its object.</summary>
    public override string Name
    {
        get { RequireAlive(); return Owner.Name; }
        set { RequireAlive(); Owner.Name = value; }
    }

    internal override string LastName => Owner.LastName;

    /// <summary>Its name for the log: the path of its object, then its class.</summary>
    internal string Describe() => $"{Owner.Path}: {GetType().Name}";

    /// <summary>Its own switch, whatever its object's activity; always true for components that have none.</summary>
    internal virtual bool Switched => true;

    internal bool IsOn => Has(Stage.On);

    /// <summary>Whether any of these flags is set.</summary>
    internal bool Has(Stage stages) => (Reached & stages) != 0;

    /// <summary>Called once, when the whole tree that it came with exists.</summary>
    internal virtual void OnCreated() { }

    /// <summary>Called when it becomes both active and enabled, and when it stops being so.</summary>
    internal virtual void OnSwitchedOn() { }
    internal virtual void OnSwitchedOff() { }

    /// <summary>
    /// Called when its object is deactivated or it is destroyed, whatever its own switch says; may be called repeatedly. Not called on a
    /// <see cref="ScriptComponent"/>, whose routines are stopped instead.
    /// </summary>
    internal virtual void OnHidden() { }

    /// <summary>Called when it is destroyed, if it was ever created.</summary>
    internal virtual void OnRemoved() { }

    public T? Get<T>() where T : class => Object.Get<T>();
    public Component? Get(Type type) => Object.Get(type);
    public T[] GetAll<T>() where T : class => Object.GetAll<T>();
    public T? GetBelow<T>(bool inactive = false) where T : class => Object.GetBelow<T>(inactive);
    public T[] GetAllBelow<T>(bool inactive = false) where T : class => Object.GetAllBelow<T>(inactive);
    public void GetAllBelow<T>(List<T> into, bool inactive = false) where T : class => Object.GetAllBelow(into, inactive);
    public T? GetAbove<T>(bool inactive = false) where T : class => Object.GetAbove<T>(inactive);
    public Component[] GetAll(Type type) => Object.GetAll(type);
    public Component? GetBelow(Type type, bool inactive = false) => Object.GetBelow(type, inactive);
    public Component[] GetAllBelow(Type type, bool inactive = false) => Object.GetAllBelow(type, inactive);
    public Component? GetAbove(Type type, bool inactive = false) => Object.GetAbove(type, inactive);
}
