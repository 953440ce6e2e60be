using System;

namespace Modelling;

/// <summary>A movement: the pose at each time.</summary>
sealed record Clip(string Name, float Length, Action<Pose, float> Shape);
