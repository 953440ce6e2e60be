using Engine;

/// <summary>Turns its object about the vertical.</summary>
public sealed class Rotate : ScriptComponent
{
    const float DegreesPerSecond = 100;

    /// <summary>Overwritten with the object's own angles at the start.</summary>
    public Vector3 angle;

    protected override void StartStep() => angle = Transform.EulerAngles;

    protected override void FrameStep()
    {
        angle.y = (angle.y + Time.Delta * DegreesPerSecond) % 360;
        Transform.EulerAngles = angle;
    }
}
