using System;

namespace Engine;

/// <summary>
/// What a clip moves: "position", "rotation", "scale" or "active" of an object, a saved member of one of its components with
/// the class before it ("Light.Range"), or a number of its renderer's materials ("Material._Fade").
/// </summary>
public abstract class ClipMember
{
    /// <summary>From the animated object down; empty for that object itself.</summary>
    public string path = "";

    public string member = "";

    /// <summary>The parts of <see cref="member"/>, cached because a missing target is looked for again in every frame.</summary>
    (string Member, string Class, string Name, Type[] Types) _parsed;

    /// <summary>Whether the clip's values are of the kind that the target takes.</summary>
    private protected abstract bool Fits(AnimatedMember target);

    /// <summary>Null when the object, component or member is missing, or the member doesn't take these values.</summary>
    internal (EngineObject Owner, AnimatedMember Member)? Find(Transform root)
    {
        var place = path.Length == 0 ? root : root.Find(path);
        if (!place) return null;
        if (_parsed.Member != member) Parse();
        var (_, type, name, types) = _parsed;
        EngineObject? target = type switch
        {
            "" => name == "active" ? place.Owner : place,
            "Material" => place.Owner.Get<Renderer>(),
            _ => FirstOf(types, place.Owner),
        };
        if (!target) return null;
        var found = target is SceneObject ? AnimatedMember.Active
            : type == "Material" ? AnimatedMember.OfMaterials(name)
            : AnimatedMember.Of(target.GetType(), name);
        return found is not null && Fits(found) ? (target, found) : null;
    }

    void Parse()
    {
        var cut = member.LastIndexOf('.');
        var type = cut < 0 ? "" : member[..cut];
        _parsed = (member, type, member[(cut + 1)..], SavedType.Find(type, typeof(Component)));
    }

    static Component? FirstOf(Type[] types, SceneObject o)
    {
        foreach (var type in types)
        {
            var component = o.Get(type);
            if (component) return component;
        }
        return null;
    }
}
