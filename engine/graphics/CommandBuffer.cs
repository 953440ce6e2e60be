using System.Collections.Generic;

namespace Engine;

/// <summary>A list of blits that a camera runs in every render. Materials and textures are read when it runs.</summary>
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

    /// <summary>Adds a <see cref="Graphics.Blit"/>. A null source or target means what the camera draws into.</summary>
    public void Blit(Texture? source, RenderTexture? target, Material? material = null, int pass = -1) =>
        _blits.Add((source, target, material, pass));

    /// <summary>Expects that the camera has set <see cref="Graphics.Place"/>.</summary>
    internal void Run()
    {
        foreach (var (source, target, material, pass) in _blits)
        {
            if (IsGone(source) || IsGone(target)) continue;
            Graphics.Blit(ReferenceEquals(source, null) ? Graphics.Place?.Target : source, target, material, pass);
        }
    }

    /// <summary>True for a texture that was destroyed after it was added. Warns once.</summary>
    bool IsGone(Texture? texture)
    {
        if (ReferenceEquals(texture, null) || texture) return false;
        if (!_reported) Log.Warning($"Command buffer {Name}: the texture {texture.LastName} is gone, so what it is needed for is left out");
        _reported = true;
        return true;
    }
}
