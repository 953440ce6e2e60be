using System.Collections.Generic;
using System.Numerics;

namespace Modelling;

/// <summary>The skin weights of a point: which bones it follows, and how much.</summary>
delegate IReadOnlyList<(Bone Bone, float Weight)> Hold(Vector3 at);
