using Engine;

namespace KZ;

/// <summary>Lets water rise over an image.</summary>
public sealed class GhostShipTideController : ImageValueController
{
    static readonly PropertyId s_tideHeight = "_TideHeight";

    /// <summary>In image heights, from 0 on. A new value shows in the next frame.</summary>
    public float height = 1.5f;

    public void SetHeight(float t)
    {
        height = t;
        Write(s_tideHeight, t);
    }

    protected override void FrameStep() => Write(s_tideHeight, height);
}
