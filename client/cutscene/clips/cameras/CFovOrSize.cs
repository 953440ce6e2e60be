namespace Reel.ActionClips;

/// <summary>Zooms the shot camera on its actor.</summary>
public sealed class CFovOrSize : LensClip
{
    /// <summary>Whether the zoom starts from the shot's own size instead of the director's present one.</summary>
    public bool isReadFromShotCameraFov;

    ShotCamera? pCamera;

    public override bool isValid
    {
        get
        {
            if (!pCamera && actor) pCamera = actor.Get<ShotCamera>();
            return pCamera;
        }
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        pCamera = actor ? actor.Get<ShotCamera>() : null;
        orignalFovSize = isReadFromShotCameraFov && pCamera ? pCamera.fieldOfView : DirectorCamera.fieldOfView;
    }

    protected override void OnUpdate(float time) => Set(SizeAt(time));
    protected override void OnExit() => Set(SizeAtEnd);
    protected override void OnReverse() => Set(orignalFovSize);

    void Set(float size)
    {
        if (pCamera) pCamera.fieldOfView = size;
    }
}
