using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Pictures to be drawn onto pictures at a certain moment of a camera's work. Materials and textures are read when it runs.
/// </summary>
public sealed class CommandBuffer
{
    readonly List<(Texture? Source, RenderTexture? Target, Material? Material, int Pass)> _blits = [];
    bool _reported;

    public string Name { get; set; } = "";

    /// <summary>Forgets all commands.</summary>
    public void Clear()
    {
        _blits.Clear();
        _reported = false;
    }

    /// <summary>As <see cref="Graphics.Blit"/>, but no source or target means what the camera draws into.</summary>
    public void Blit(Texture? source, RenderTexture? target, Material? material = null, int pass = -1) => _blits.Add((source, target, material, pass));

    /// <summary>The camera has set its place.</summary>
    internal void Run()
    {
        foreach (var (source, target, material, pass) in _blits)
            if (!IsGone(source) && !IsGone(target)) Graphics.Blit(ReferenceEquals(source, null) ? Graphics.Place?.Target : source, target, material, pass);
    }

    /// <summary>Of a texture that was destroyed since; told once.</summary>
    bool IsGone(Texture? texture)
    {
        if (ReferenceEquals(texture, null) || texture) return false;
        if (!_reported) Log.Warning($"Command buffer {Name}: the texture {texture.LastName} is gone, so what it is needed for is left out");
        return _reported = true;
    }
}
