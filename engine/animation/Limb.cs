namespace Engine;

/// <summary>An arm or a leg that an <see cref="Animator"/> can bend towards a goal.</summary>
public enum Limb { LeftFoot, RightFoot, LeftHand, RightHand }
