using System;

namespace KZ;

/// <summary>Runs moves on the main camera, whose re-centring on the hero waits meanwhile. It ends with its last move.</summary>
public sealed class KZGameCameraEffect : KZGameEffect
{
    public override void OnStart()
    {
        base.OnStart();
        var row = Require(SDCameraEffect.GetElement(SDDataID));
        var cameras = KZCameraManager.getInstance;
        AddMoveAttrs(row.MoveAttrs, cameras.m_pCurMainCamera ? cameras.m_pCurMainCamera.Transform : null);
        foreach (var move in m_lMoveAttrList) m_fLength += move.Duration;
        Logger.LogDetail("KZGameCameraEffect is started{0}", row.ID);

        // An effect that was ended before its start never moves the camera, and may have left its composite already.
        if (IsSourceTriggerExpired) return;
        KZGameEffectMgr.getInstance.CameraEffects.Add(this);
        cameras.m_bIsMovingCamera = true;
    }

    public override bool IsEffectFinished() => !IsHasMoveAttrs;

    public override float CurEffectPercent() => MathF.Min(ElapsedShare, 1);

    public override void OnClear() => ReleaseCamera();

    internal override void OnUnlinked() => ReleaseCamera();

    void ReleaseCamera()
    {
        var playing = KZGameEffectMgr.getInstance.CameraEffects;
        if (playing.Remove(this) && playing.Count == 0) KZCameraManager.getInstance.m_bIsMovingCamera = false;
    }
}
