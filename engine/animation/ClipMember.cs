using System.Linq;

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

    /// <summary>Whether the values that the clip has for it can be set there.</summary>
    private protected abstract bool Fits(AnimatedMember target);

    /// <summary>None when there is no such object, component or member, or none that takes these values.</summary>
    internal (EngineObject Owner, AnimatedMember Member)? Find(Transform root)
    {
        var place = path.Length == 0 ? root : root.Find(path);
        if (!place) return null;
        var cut = member.LastIndexOf('.');
        var (type, name) = cut < 0 ? ("", member) : (member[..cut], member[(cut + 1)..]);
        EngineObject? target = type switch
        {
            "" => name == "active" ? place.Owner : place,
            "Material" => place.Owner.Get<Renderer>(),
            _ => SavedType.Find(type, typeof(Component)).Select(place.Owner.Get).FirstOrDefault(c => c),
        };
        if (!target) return null;
        var found = target is SceneObject ? AnimatedMember.Active : type == "Material" ? AnimatedMember.OfMaterials(name) : AnimatedMember.Of(target.GetType(), name);
        return found is not null && Fits(found) ? (target, found) : null;
    }
}
