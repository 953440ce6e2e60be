using System;

namespace Engine;

/// <summary>What holds a <see cref="Body"/>. Bodies never turn, so the rotations are only noted.</summary>
[Flags]
public enum BodyConstraints
{
    None = 0,
    PositionX = 2, PositionY = 4, PositionZ = 8,
    RotationX = 16, RotationY = 32, RotationZ = 64,
}
