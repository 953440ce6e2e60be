/*
 * Binds one character to a card: the page's buttons call Hurt, Heal, Revive and Change, which
 * alter its run data and start the fitting clip and effect. LateStep then reads the character each
 * frame and brings dissolve, shield mark and words into line with it, so changes made elsewhere
 * show too. Show has to be called before everything else, since it sets the character and adds the
 * Performer that plays the clips.
 */
using Engine;
using Engine.UI;
using static KZ.KZCharacterState;

namespace KZ;

/// <summary>Shows a character's state, HP and shield in words, and does for it what a battle would: clips, effects and dissolve.</summary>
public sealed class StatesCard : ScriptComponent
{
    /// <summary>Longer than in a battle, so that there is time to look.</summary>
    const float DissolveSeconds = 1.2f;

    /// <summary>By <see cref="StateType"/>.</summary>
    static readonly string[] s_stateWords = ["Idle", "Move", "Skill", "Busy", "Dying", "Dead"];

    /// <summary>Where the character stands.</summary>
    public Transform place = null!;

    public Label title = null!, state = null!, hp = null!, shield = null!;

    KZGameCompositeEffect? _shieldMark;
    /// <summary>
    /// True from the start of the dissolve until Revive, so that LateStep starts it once per death.
    /// </summary>
    bool _isDissolved;
    (int Hp, int MaxHp, int Shield)? _shownNumbers;

    public KZCharacterBase Character { get; private set; } = null!;

    KZPrefabShaderFinderComponent Look => Character.GetShaderFinderComponent()!;

    public void Show(KZCharacterBase character)
    {
        Character = character;
        character.Transform.Position = place.Position;
        character.Object.Add<Performer>();
        Look.fDissolvingDuration = DissolveSeconds;
    }

    /// <summary>
    /// A blow that takes nothing shows only the hit effect. The HP is reduced first, because
    /// IsDeadState then chooses between the death clip and the flinch.
    /// </summary>
    public void Hurt(int damage)
    {
        int change = Character.runData.ReduceHp(damage);
        Play("Fx_Hit");
        if (change == 0) return;
        Play("Number_Damage", $"{change}");
        Character.Get<Performer>()!.Play(Character.IsDeadState() ? Performer.DeathClip : "GetHit");
    }

    public void Heal(int points)
    {
        // The number is the real gain, not the points asked for: HP that goes from 80 to 100 shows
        // +20.
        int before = Character.runData.iCurHp;
        Character.runData.AddHp(points);
        Play("Fx_Heal");
        Play("Number_Heal", $"+{Character.runData.iCurHp - before}");
    }

    public void Revive()
    {
        // Adds just what is missing, which also covers HP below zero: at -4 of 100 it adds 104.
        Character.runData.AddHp(Character.runData.iMaxHp - Character.runData.iCurHp);
        // The dead state has to be left before _isDissolved is cleared, or LateStep would dissolve
        // the character again.
        Character.ForceSetState(StateType.E_IDLE);
        Character.Get<Performer>()!.Play("Spawn_Idle");
        Look.ResetShaders();
        // A character revived before its dissolve began has nothing to undo.
        if (_isDissolved) Look.StartUnDissovling();
        _isDissolved = false;
    }

    /// <summary>Gives the character the attributes and the model of another row.</summary>
    public void Change(SDCharacter row)
    {
        // The attributes come first, as the path of a new model is read from runData below.
        Character.runData.ReplaceVirginalAttr(row);
        var model = Character.GetPrefabtransByModelID(row.ModleID);
        // Loads a model only if the character doesn't hold one for this id yet.
        if (!model) model = ResourcesLoad.LoadInstantiate(Character.runData.sdCharModel!.PrefabPath)!.Transform;
        // Hidden before SetPrefabTrans, while prefabTrans still refers to the old model.
        Character.prefabTrans!.Object.SetActive(false);
        model.Object.SetActive(true);
        Character.SetPrefabTrans(row.ModleID, model);
        Character.Get<Performer>()!.Play("Victory");
        Play("Fx_Smoke");
    }

    protected override void LateStep()
    {
        if (Character.GetCurStateType == (int)StateType.E_DEAD && !_isDissolved)
        {
            _isDissolved = true;
            Look.StartDissovling();
        }
        UpdateShieldMark();
        UpdateWords();
    }

    void UpdateShieldMark()
    {
        if (Character.runData.hasBlock)
        {
            // Keeps one mark however often the shield grows; the reference is dropped when the
            // shield is gone, so a later shield gets a new mark.
            _shieldMark ??= Play("Mark_Shield");
            return;
        }
        _shieldMark?.NotifyEffectDone();
        _shieldMark = null;
    }

    void UpdateWords()
    {
        var data = Character.runData;
        title.Text = data.sCharacterName!;
        // The state is the index, so each value it can take needs a word in s_stateWords at that
        // position.
        state.Text = s_stateWords[Character.GetCurStateType];

        var numbers = (data.iCurHp, data.iMaxHp, data.blockHp);
        // Rewrites the labels only when a number changed. The field starts as null, so the first
        // pass writes them.
        if (numbers == _shownNumbers) return;
        _shownNumbers = numbers;
        hp.Text = $"{int.Max(data.iCurHp, 0)} of {data.iMaxHp}";
        shield.Text = data.hasBlock ? $"{data.blockHp}" : "none";
    }

    KZGameCompositeEffect Play(string trigger, string? number = null)
    {
        var context = new KZGameEffectParameter(Character, KZGameEffectHolderType._E_EF_HOLDER_SOURCE, Character.instanceId);
        context.AddParam("hp", number);
        return KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(trigger, context);
    }
}
