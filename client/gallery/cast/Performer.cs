using Engine;
using static KZ.KZCharacterState;

namespace KZ;

/// <summary>Plays single clips on the character beside it. In a battle that is the work of the skills' cutscenes.</summary>
public sealed class Performer : ScriptComponent
{
    public const string DeathClip = "Common_Dead";

    KZCharacterBase _character = null!;
    string? _clip;

    /// <summary>Plays the clip in the Skill state. Afterwards the character idles again; after the death clip it stays down.</summary>
    public void Play(string clip)
    {
        _character.SetNextStateType(StateType.E_SKILL);
        _character.RunStateAnim(clip, dt: 0, doSetInput: true);
        _clip = clip == DeathClip ? null : clip;
    }

    protected override void CreateStep() => _character = Get<KZCharacterBase>()!;

    protected override void FrameStep()
    {
        if (_clip is null || !_character.IsFinishedAnim(_clip)) return;
        _clip = null;
        _character.SetNextStateType(StateType.E_IDLE);
    }
}
