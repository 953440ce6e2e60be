using Engine;

namespace KZ;

/// <summary>On the root of a dynamic effect's template: says how long the effect lasts.</summary>
public sealed class KZGameEffectCtx : ScriptComponent
{
    public enum LengthType
    {
        _FIXED_LENGTH = 1,

        /// <summary>As long as the clip that the first <see cref="ClipPlayer"/> in the template plays automatically.</summary>
        _ANIM_LENGTH = 2,

        /// <summary>Acts like a fixed length.</summary>
        _REEL_LENGTH = 3,
    }

    /// <summary>In seconds.</summary>
    public float EffectLength;

    public LengthType EffectLengthType = LengthType._FIXED_LENGTH;

    public LengthType GetEffectLengthType() => EffectLengthType;

    protected override void CreateStep()
    {
        if (EffectLengthType != LengthType._ANIM_LENGTH) return;
        var player = GetBelow<ClipPlayer>();
        if (player && player.Clip && player.PlayAutomatically) EffectLength = player.Clip.Length;
    }
}
