using Engine;

/// <summary>Carries a curve on a template, so that table rows can name the curve by a path and scripts can evaluate it.</summary>
public sealed class KZAnimCurveComponent : ScriptComponent
{
    public Curve curve = new();
}
