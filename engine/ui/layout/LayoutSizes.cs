using System;
using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>
/// Combines the sizes that a rectangle's components ask for. Of those that give a value, the highest priority wins, and within
/// it the largest value. If none gives a value the result is 0.
/// </summary>
public static class LayoutSizes
{
    public static float Min(RectTransform rect, Axis axis) => Of(rect, axis).Min;

    /// <summary>Never less than the minimum.</summary>
    public static float Preferred(RectTransform rect, Axis axis) => Of(rect, axis).Preferred;

    public static float Flexible(RectTransform rect, Axis axis) => Of(rect, axis).Flexible;

    /// <summary>Any other value of the elements, by the same rule.</summary>
    public static float Of(RectTransform rect, Axis axis, Func<ILayoutElement, float> value, float none = 0)
    {
        var best = new Best();
        foreach (var component in rect.Object.ComponentList)
            if (component.IsOn && component is ILayoutElement element) best.Hear(value(element), AnswerOf(element, axis).Priority);
        return best.Value ?? none;
    }

    /// <summary>All three values at once.</summary>
    internal static LayoutAnswer Of(RectTransform rect, Axis axis)
    {
        var min = new Best();
        var preferred = new Best();
        var flexible = new Best();
        foreach (var component in rect.Object.ComponentList)
        {
            if (!component.IsOn || component is not ILayoutElement element) continue;
            var answer = AnswerOf(element, axis);
            min.Hear(answer.Min, answer.Priority);
            preferred.Hear(answer.Preferred, answer.Priority);
            flexible.Hear(answer.Flexible, answer.Priority);
        }
        return new(min.Value ?? 0, MathF.Max(min.Value ?? 0, preferred.Value ?? 0), flexible.Value ?? 0, 0);
    }

    static LayoutAnswer AnswerOf(ILayoutElement element, Axis axis) => axis == Axis.Horizontal ? element.Width : element.Height;

    struct Best
    {
        int _priority;

        public float? Value { get; private set; }

        public void Hear(float value, int priority)
        {
            if (!(value >= 0) || Value is { } known && (priority < _priority || priority == _priority && value <= known)) return;
            Value = value;
            _priority = priority;
        }
    }
}
