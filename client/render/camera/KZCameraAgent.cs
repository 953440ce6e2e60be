using Engine;

namespace KZ;

/// <summary>Registers the camera on its object with the <see cref="KZCameraManager"/>.</summary>
public sealed class KZCameraAgent : ScriptComponent
{
    [NotSaved] public Camera? m_pCamera;
    public bool m_bIsFollowHero = true;
    public KZCameraType m_eCamType;

    protected override void CreateStep()
    {
        m_pCamera = Get<Camera>();
        KZCameraManager.getInstance.RegCameraAgent(this);
    }

    protected override void DestroyStep() => KZCameraManager.getInstance.UnRegAgent(this);
}
