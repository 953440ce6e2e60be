using System.Collections.Generic;

namespace Engine.Scenes;

/// <summary>A loaded scene: a place in which root objects stand.</summary>
public sealed class Scene
{
    static int s_lastHandle;

    internal readonly List<SceneObject> RootList = [];

    internal Scene(string path)
    {
        Path = path;
        var name = path[(path.LastIndexOf('/') + 1)..];
        var dot = name.LastIndexOf('.');
        Name = dot > 0 ? name[..dot] : name;
    }

    /// <summary>Tells scenes apart, also two of the same path.</summary>
    public int Handle { get; } = ++s_lastHandle;
    public string Name { get; }
    public string Path { get; }
    public bool IsLoaded { get; internal set; } = true;

    public SceneObject[] RootObjects => [.. RootList];
}
