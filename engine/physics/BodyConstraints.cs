using System;

namespace Engine;

/// <summary>The axes on which a <see cref="Body"/> is frozen. Bodies never turn, so the rotations are only stored.</summary>
[Flags]
public enum BodyConstraints
{
    None = 0,
    PositionX = 2, PositionY = 4, PositionZ = 8,
    RotationX = 16, RotationY = 32, RotationZ = 64,
}
