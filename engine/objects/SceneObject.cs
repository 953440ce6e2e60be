using System;
using System.Collections.Generic;
using Engine.Scenes;

namespace Engine;

/// <summary>
/// A thing in a scene: a name, a place in the tree and the components that make it what it is.
/// One that is in no scene is a template: it can be read and copied, but nothing runs on it.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    public const string DefaultName = "New Object";

    internal readonly List<Component> ComponentList;
    internal Transform TransformField;
    internal Scene? SceneField;
    internal bool ActiveField = true;
    internal bool ActiveInSceneField;

    /// <summary>True from the moment its destruction begins; it can't be activated or moved any more.</summary>
    internal bool Leaving;

    string _tag = "";
    int _layer;

    /// <summary>A new, active object at the root of the active scene.</summary>
    public SceneObject(string name = DefaultName) : this(new Transform())
    {
        MainThread.Require();
        base.Name = name;
        Enter(SceneManager.ActiveScene);
    }

    /// <summary>An object outside all scenes, for templates and for copies that are still being filled.</summary>
    internal SceneObject(Transform transform, int components = 2)
    {
        ComponentList = new(components) { transform };
        TransformField = transform;
        transform.Owner = this;
    }

    public override string Name
    {
        get => base.Name;
        set
        {
            var listed = _slot is not null;
            if (listed) NameIndex.Remove(this);
            base.Name = value;
            if (listed) NameIndex.Add(this);
        }
    }

    public Transform Transform { get { RequireAlive(); return TransformField; } }

    /// <summary>The scene that it is in; null for a template.</summary>
    public Scene? Scene { get { RequireAlive(); return SceneField; } }

    public bool IsTemplate => Scene is null;

    /// <summary>Its own switch. It is active in the scene when all its ancestors are switched on too.</summary>
    public bool Active { get { RequireAlive(); return ActiveField; } }
    public bool ActiveInScene { get { RequireAlive(); return ActiveInSceneField; } }

    public int Layer
    {
        get { RequireAlive(); return _layer; }
        set
        {
            RequireAlive();
            if (value is < 0 or >= Layers.Count)
                throw new ArgumentOutOfRangeException(nameof(value), value, "Layers are numbered from 0 to 31");
            _layer = value;
        }
    }

    public string Tag
    {
        get { RequireAlive(); return _tag; }
        set { RequireAlive(); _tag = value ?? ""; }
    }

    public Marks Marks
    {
        get { RequireAlive(); return field; }
        set { RequireAlive(); field = value; }
    }

    /// <summary>Its names from the scene's root down, joined by "/".</summary>
    internal string Path => TransformField.ParentField is { } parent ? parent.Owner.Path + "/" + LastName : LastName;

    [Message]
    public void SetActive(bool active)
    {
        RequireAlive();
        if (ActiveField == active || Leaving) return;
        MainThread.Require();
        ActiveField = active;
        UpdateActivity();
        TransformField.ParentField?.OnChildActivityChanged(TransformField);
    }

    /// <summary>Puts a finished tree into a scene, at its root or below the parent that it has, and activates it.</summary>
    internal void Enter(Scene scene)
    {
        if (TransformField.ParentField is null) scene.RootList.Add(this);
        SetScene(scene);
        UpdateActivity();
    }

    /// <summary>Puts the trees of a whole scene into it. All can be found before the first creation step runs.</summary>
    internal static void Enter(IReadOnlyList<SceneObject> roots, Scene scene)
    {
        foreach (var root in roots)
        {
            scene.RootList.Add(root);
            root.SetScene(scene);
        }
        Lifecycle.Activate([.. roots]);
    }

    /// <summary>Brings the tree's scene and activity in line with its new parent.</summary>
    internal void ParentChanged(Scene? scene)
    {
        if (!ReferenceEquals(scene, SceneField)) SetScene(scene);
        UpdateActivity();
    }

    /// <summary>Marks it and its components as destroyed, without any step.</summary>
    internal void Vanish()
    {
        NameIndex.Remove(this);
        foreach (var component in ComponentList)
        {
            if (component is ScriptComponent script) Steps.Leave(script);
            component.State = Life.Destroyed;
        }
        State = Life.Destroyed;
        TransformField.ReleaseChildren();
    }

    void SetScene(Scene? scene)
    {
        if (SceneField is null && scene is not null) NameIndex.Add(this);
        else if (scene is null) NameIndex.Remove(this);
        SceneField = scene;
        foreach (var child in TransformField.ChildList) child.Owner.SetScene(scene);
    }

    void UpdateActivity()
    {
        var parentActive = TransformField.ParentField?.Owner.ActiveInSceneField ?? true;
        var active = ActiveField && parentActive && SceneField is { IsLoaded: true };
        if (active == ActiveInSceneField) Lifecycle.Revisit(this);
        else Lifecycle.SetActive(this, active);
    }
}
