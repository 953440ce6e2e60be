using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace Engine;

/// <summary>
/// A public method or property of a component, called with the values for the setting that is shown: "Light.Flash" with "0.5; #FF8800".
/// An empty text calls nothing.
/// </summary>
public sealed class GalleryCall : GalleryChange
{
    const BindingFlags Open = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    private protected override void Apply(List<Component> components, string value)
    {
        if (value.Length == 0) return;
        var names = member.Split('.');
        var component = ElementOf(components, names[0]);
        var type = component.GetType();
        var values = value.Split(';', StringSplitOptions.TrimEntries);
        var method = type.GetProperty(names[^1], Open)?.SetMethod
            ?? type.GetMethods(Open).FirstOrDefault(m => m.Name == names[^1] && m.GetParameters().Length == values.Length)
            ?? throw new FormatException($"{type.Name} has no {names[^1]} that takes {values.Length} values");
        var arguments = method.GetParameters().Select((parameter, i) => ValueText.Read(values[i], parameter.ParameterType, Layers.Names));
        method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, [.. arguments], null);
    }
}
