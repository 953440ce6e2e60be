using Engine;

namespace KZ;

/// <summary>Moves its object by the offset at each matching event. Moving it back takes a second agent with the opposite offset.</summary>
public sealed class KZSceneEventTransformAgent : KZSceneEventAgent
{
    public Vector3 offset;

    public override void Do() => Transform.Position += offset;
}
