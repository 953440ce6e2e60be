using Engine;

namespace Reel.ActionClips;

/// <summary>Knows the volume whose settings the post-processing clips change.</summary>
public static class CPostProcessDefine
{
    static PostVolume? _pShared;

    static CPostProcessDefine() => Game.Ended += static () => _pShared = null;

    public static void SetPostProcessPtr(PostVolume? volume) => _pShared = volume;

    /// <summary>Null while the volume is switched off.</summary>
    public static PostVolume? GetPostProcessPtr()
    {
        _pShared = OfDrawingCamera(_pShared);
        return _pShared && _pShared.Enabled ? _pShared : null;
    }

    public static Color Vec3ToColor(Vector3 vector) => new(vector.x, vector.y, vector.z);

    /// <summary>
    /// The volume itself while its object is active. The director switches the game's camera off and draws with a copy of it, whose
    /// volume is then used.
    /// </summary>
    internal static PostVolume? OfDrawingCamera(PostVolume? volume)
    {
        if (volume && volume.Object.ActiveInScene) return volume;
        var drawing = DirectorCamera.renderCamera;
        if (!drawing || !drawing.Object.ActiveInScene) drawing = Camera.Main;
        var other = drawing ? drawing.Get<PostVolume>() : null;
        return other ? other : volume;
    }
}
