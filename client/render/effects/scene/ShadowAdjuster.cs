using Engine;

/// <summary>Tells the material of the shadow beside it how far it is stretched, so that its rim keeps its width.</summary>
public sealed class ShadowAdjuster : ScriptComponent
{
    static readonly PropertyId propertyX_ID = "_ScaleX", propertyY_ID = "_ScaleY";

    readonly PropertyBlock prop = new();
    SpriteRenderer? mSpriteRender;
    float lastScaleX, lastScaleY;

    protected override void StartStep()
    {
        mSpriteRender = Get<SpriteRenderer>();
        // Reading the material gives the renderer its own copy.
        if (mSpriteRender) _ = mSpriteRender.Material;
    }

    protected override void FrameStep()
    {
        var scale = Transform.LocalScale;
        if (scale.x == lastScaleX && scale.y == lastScaleY) return;
        lastScaleX = scale.x;
        lastScaleY = scale.y;
        if (!mSpriteRender) return;
        mSpriteRender.GetBlock(prop);
        prop.SetFloat(propertyX_ID, scale.x);
        prop.SetFloat(propertyY_ID, scale.y);
        mSpriteRender.SetBlock(prop);
    }
}
