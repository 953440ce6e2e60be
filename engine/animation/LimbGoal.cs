namespace Engine;

/// <summary>Where the end of a limb is to be, in the scene. With weight 0 the limb stays as its clips pose it.</summary>
public readonly record struct LimbGoal(Vector3 Position, Quaternion Rotation, float Weight);
