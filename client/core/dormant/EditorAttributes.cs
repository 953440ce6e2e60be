/*
 * Declares field attributes whose constructors discard their arguments. An instance got by
 * reflection therefore tells only that the mark is present; the numbers and texts stay in the
 * metadata, where CustomAttributeData can read them.
 */
using System;

namespace Veltra.Framework;

// Marks for fields that tell an editor how to show them. The client ignores them.

[AttributeUsage(AttributeTargets.Field)]
public sealed class ColorAttribute : Attribute
{
    public ColorAttribute(float minBrightness, float maxBrightness)
    {
    }
}

[AttributeUsage(AttributeTargets.Field)]
public sealed class FloatRangeSliderAttribute : Attribute
{
    public FloatRangeSliderAttribute(float min, float max, float gap, float defaultMin, float defaultMax)
    {
    }
}

[AttributeUsage(AttributeTargets.Field)]
public sealed class FloatSliderAttribute : Attribute
{
    public FloatSliderAttribute(float min, float max, float defaultValue)
    {
    }

    /// <summary>
    /// Four arguments with the bool first choose this overload; three numbers choose the other.
    /// </summary>
    public FloatSliderAttribute(bool canToggle, float min, float max, float defaultValue)
    {
    }
}

[AttributeUsage(AttributeTargets.Field)]
public sealed class LabelAttribute : Attribute
{
    public LabelAttribute(string labelText)
    {
    }
}

[AttributeUsage(AttributeTargets.Field)]
public sealed class TextureAttribute : Attribute;
