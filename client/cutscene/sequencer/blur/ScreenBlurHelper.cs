using Engine;
using KZ;

namespace Reel;

/// <summary>
/// Sits on what is blurred behind a skill's performance: the root of the scenery, and each character that stands aside. While the blur is
/// on, its object is moved to where only the camera of the backdrop sees it.
/// </summary>
public sealed class ScreenBlurHelper : ScriptComponent
{
    /// <summary>The levels of <see cref="G_snGlobalDisableBlurLevel"/>.</summary>
    public enum SetType { _SET_TYPE_NONE, _LOW_SAMPLE_1, _LOW_SAMPLE_2, _CUR_DISABLE }

    /// <summary>How far the blur is cut down. The developer panel and the scripts set it.</summary>
    public static int G_snGlobalDisableBlurLevel;

    /// <summary>The blur's material, taken from the first helper that has one.</summary>
    public static Material? staticBlurMat;

    /// <summary>Excludes the object from the blur.</summary>
    public bool isOmitBlur;

    /// <summary>Moved in place of the helper's own object.</summary>
    public Transform? applyTransform;

    /// <summary>Gets the same position as <see cref="applyTransform"/>.</summary>
    public Transform? lastApplyTransform;

    public Material? sharedMat;

    // These two are copied, so that the copy of an object that was moved back can return to the front.

    /// <summary>The local position before the move.</summary>
    public Vector3 original;

    /// <summary>Whether the object is moved back.</summary>
    public bool isDoBlurred;

    /// <summary>Whether it is registered with the container, and its index in the list when it was added.</summary>
    [NotSaved] public bool isRegged;
    [NotSaved] public int idx = -1;

    [NotSaved] public Vector3 initPos;

    /// <summary>The particle effects below the object, which are moved with it.</summary>
    [NotSaved] public KZPrefabEffectSyncComponent[] prefabEffects = [];

    static ScreenBlurHelper() => Game.Ended += static () =>
    {
        G_snGlobalDisableBlurLevel = 0;
        staticBlurMat = null;
    };

    /// <summary>Does nothing. Scripts may call it.</summary>
    public void Reset() { }

    public void DoMoveBack(Vector3 offset)
    {
        if (isOmitBlur || isDoBlurred) return;
        if (applyTransform)
        {
            original = applyTransform.LocalPosition;
            applyTransform.LocalPosition = Transform.ToLocalPoint(Transform.Position + offset);
            if (lastApplyTransform) lastApplyTransform.LocalPosition = applyTransform.LocalPosition;
        }
        else
        {
            original = Transform.LocalPosition;
            Transform.LocalPosition += offset;
        }
        isDoBlurred = true;
        MoveParticles(offset);
    }

    public void DoMoveFront(Vector3 offset)
    {
        if (!isDoBlurred) return;
        if (applyTransform)
        {
            applyTransform.LocalPosition = original;
            if (lastApplyTransform) lastApplyTransform.LocalPosition = original;
        }
        else Transform.LocalPosition = original;
        isDoBlurred = false;
        MoveParticles(-offset);
    }

    protected override void CreateStep()
    {
        prefabEffects = GetAllBelow<KZPrefabEffectSyncComponent>(inactive: true);
        if (!staticBlurMat && sharedMat)
        {
            staticBlurMat = sharedMat;
            Warming.PrepareBlits(sharedMat);
        }
        ScreenBlurContainer.Reg(this);
    }

    protected override void DestroyStep() => ScreenBlurContainer.UnReg(this);

    void MoveParticles(Vector3 offset)
    {
        foreach (var effect in prefabEffects)
            if (effect) effect.MoveParticles(offset);
    }
}
