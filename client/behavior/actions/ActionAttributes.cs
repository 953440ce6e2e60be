using System;

namespace GNBehaviorTree;

/// <summary>Marks a method of a library as an action.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ActionAttribute : Attribute;

/// <summary>A line that describes an action.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ActionInfoAttribute(string info) : Attribute
{
    public string info { get; } = info;
}

/// <summary>What an action expects on the blackboard.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ExpectsAttribute(string inputKey, Type inputType) : Attribute
{
    public string inputKey { get; } = inputKey;
    public Type inputType { get; } = inputType;
}

/// <summary>What an action leaves on the blackboard.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class OutputsAttribute(string outputKey, Type outputType) : Attribute
{
    public string outputKey { get; } = outputKey;
    public Type outputType { get; } = outputType;
}

/// <summary>Describes a parameter of an action.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ParamInfoAttribute(string param, string info) : Attribute
{
    public string param { get; } = param;
    public string info { get; } = info;
}

/// <summary>Can't be used.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ParameterAttribute : Attribute
{
    public ParameterAttribute(string parameterName, Type parameterType, GUIField field = GUIField.TextField) =>
        throw new NotImplementedException("ParameterAttribute not implemented");
}

/// <summary>How an editor shows a parameter.</summary>
public enum GUIField
{
    BoundsField, ColorField, CurveField, EnumMaskField, EnumPopup, FloatField, IntField, IntSlider, LayerField, RectField, TagField, TextField,
    Toggle, ToggleLeft, Vector2Field, Vector3Field, Vector4Field,
}
