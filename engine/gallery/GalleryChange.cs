using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;

namespace Engine;

/// <summary>A member that a <see cref="GalleryStep"/> shows with two values, written as templates write them.</summary>
public class GalleryChange
{
    /// <summary>The object's path below the step's object; empty for that object itself.</summary>
    public string path = "";

    /// <summary>
    /// "active", or a component's class and its member: "Light.color". Further names select nested members; an element of a list is
    /// named by its class or index.
    /// </summary>
    public string member = "";

    public string a = "", b = "";

    internal void Apply(SceneObject step, bool second)
    {
        var value = second ? b : a;
        var place = path.Length == 0 ? step.Transform : step.Transform.Find(path);
        if (!place) throw new FormatException($"there is no object \"{path}\"");
        Apply(place.Owner.ComponentList, value);
    }

    private protected virtual void Apply(List<Component> components, string value)
    {
        if (member == "active") components[0].Object.SetActive((bool)ValueText.Read(value, typeof(bool), []));
        else Set(components, member.Split('.'), value);
    }

    static void Set(object owner, ReadOnlySpan<string> names, string value)
    {
        if (owner is IList list)
        {
            Set(ElementOf(list, names[0]), names[1..], value);
            return;
        }
        var type = SavedType.Of(owner.GetType());
        var member = type.Member(names[0]) ?? throw new FormatException($"{type.Type.Name} has no member \"{names[0]}\"");
        if (names.Length == 1)
        {
            member.Set(owner, ValueText.Read(value, member.Type, Layers.Names));
            return;
        }
        var held = member.Get(owner) ?? throw new FormatException($"{type.Type.Name}.{member.Name} is empty");
        Set(held, names[1..], value);
        // Writes it back, because a struct was changed as a copy.
        member.Set(owner, held);
    }

    private protected static object ElementOf(IList list, string name)
    {
        var isIndex = int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var index);
        if (isIndex && index < list.Count && list[index] is { } indexed) return indexed;
        foreach (var element in list)
            if (element?.GetType().Name == name) return element;
        throw new FormatException($"there is no {name}");
    }
}
