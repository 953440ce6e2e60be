using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Gives a look to the pictures of all cameras that have a <see cref="PostLayer"/>. Where volumes disagree, the one enabled last wins.
/// </summary>
public sealed class PostVolume : Behaviour
{
    static readonly List<PostVolume> s_on = [];

    PostProfile? _shared, _own;

    /// <summary>Only a global volume has an effect.</summary>
    [Saved("global")] public bool Global { get; set; }

    /// <summary>The asset. Setting it drops the own copy.</summary>
    [Saved("profile")]
    public PostProfile? SharedProfile
    {
        get => _shared;
        set
        {
            _shared = value;
            _own = null;
        }
    }

    /// <summary>Its own copy, to be changed at will; made when it is first read.</summary>
    public PostProfile? Profile => _own ? _own : _own = Copy(_shared);

    /// <summary>Gives a copied volume its own copy of the profile; a plain saved reference would be shared by both.</summary>
    [Saved("ownProfile")]
    PostProfile? Own { get => _own; set => _own = Copy(value); }

    /// <summary>Merges the profiles of all enabled volumes into a look.</summary>
    internal static void Gather(PostLook look)
    {
        look.Clear();
        foreach (var volume in s_on)
        {
            var profile = volume._own ? volume._own : volume._shared;
            if (volume.Global && profile) look.Add(profile);
        }
    }

    internal override void OnSwitchedOn() => s_on.Add(this);
    internal override void OnSwitchedOff() => s_on.Remove(this);

    static PostProfile? Copy(PostProfile? profile) => profile ? SceneObject.Copy(profile) : null;
}
