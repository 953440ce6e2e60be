using Engine;

namespace KZ;

/// <summary>Makes its object a layer that moves with the reference object or with the camera, or makes it that reference.</summary>
public sealed class KZPallaxLayerAgent : ScriptComponent
{
    /// <summary>The share of the reference object's movement that the layer makes too.</summary>
    public float ratio = 1;

    /// <summary>With <see cref="isFollowCamera"/>: the camera's position less the layer's. Zero keeps the distance as it is.</summary>
    public Vector3 offset;

    /// <summary>This is the reference object.</summary>
    public bool isBasic;

    public bool isFollowCamera;

    /// <summary>The seconds until it registers.</summary>
    public float delayTime;

    protected override void CreateStep()
    {
        if (delayTime <= 0) Register();
        else ITweenHelper.CreateTimeout(Object, Register, delayTime);
    }

    void Register()
    {
        if (this) KZParallaxLayerMgr.RegAgent(this);
    }
}
