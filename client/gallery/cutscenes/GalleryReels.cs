/*
 * Runs cutscenes on a fixed set of figures and reacts to the events these send while they play.
 * PlaySkill resets the stage, stores skill, caster, targets and outcome, and starts the main
 * cutscene; its events arrive in Answer, which uses those fields to start further cutscenes for
 * entering, leaving and being hit, or floating numbers. Every copy hangs under _root, so Reset can
 * end them together. The first Reset also records the camera's view, on which ShowingPlace
 * depends.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Reel;
using Reel.ActionClips;

namespace KZ;

/// <summary>
/// Plays cutscenes with the figures of a stage and answers the events that they send, as a battle does. It has no rules and no HP: the
/// caller says who is hit, and how.
/// </summary>
public sealed class GalleryReels
{
    /// <summary>
    /// Chosen once per skill, for all its targets together.
    /// </summary>
    public enum Outcome { Hit, Crit, Miss, Kill }

    /// <summary>What the floating numbers show.</summary>
    const int Damage = 24, CritDamage = 48, Healing = 30;

    const string BlurPath = "BundleResources/ScenePrefab/BlurObject.prefab";

    /// <summary>
    /// Shares its indexes with _homes: the figure at index 2 goes back to the home at index 2.
    /// </summary>
    readonly KZCharacterBase[] _figures;
    /// <summary>
    /// Taken when the object is made, so the figures must already stand at their places.
    /// </summary>
    readonly (Vector3 Position, Quaternion Rotation, Vector3 Scale)[] _homes;

    /// <summary>What the camera sees between the cutscenes. The director comes there only some frames after it was set up.</summary>
    (Vector3 Position, Quaternion Rotation, float Size)? _view;

    /// <summary>
    /// The figures that came out and those that went back since the last Reset, so each makes
    /// either move once per skill.
    /// </summary>
    readonly HashSet<KZCharacterBase> _shown = [], _taken = [];
    /// <summary>
    /// One status cutscene per figure, kept so that a later section plays on the same copy.
    /// </summary>
    readonly Dictionary<KZCharacterBase, Cutscene> _statuses = [];

    /// <summary>Holds the cutscenes.</summary>
    SceneObject _root = new("Cutscenes");

    SDBattleReel? _skill;
    KZCharacterBase? _caster;
    /// <summary>
    /// Until PlaySkill has run there is no caster and this is empty, so events meant for targets
    /// reach no one.
    /// </summary>
    KZCharacterBase[] _targets = [];
    Outcome _outcome;

    /// <param name="figures">Those that may take part, at their places.</param>
    public GalleryReels(IEnumerable<KZCharacterBase> figures)
    {
        _figures = [.. figures];
        _homes = [.. _figures.Select(figure => (figure.Transform.Position, figure.Transform.Rotation, figure.Transform.LocalScale))];
        // The lambda holds on to its own figure, which tells Answer who sent the event.
        foreach (var figure in _figures) figure.reelEvents = (type, param) => Answer(figure, type, param);
        if (!ScreenBlurHelper.staticBlurMat) ResourcesLoad.LoadInstantiate(BlurPath);
    }

    /// <summary>Called for each event, before it is answered.</summary>
    public Action<KZCharacterBase, ActorEventType, string?>? Heard { get; set; }

    /// <summary>
    /// True if the skill crosses to the other side. The first target decides for all, so there must
    /// be a caster and at least one target.
    /// </summary>
    bool IsAcross => _targets[0].isLeftSide != _caster!.isLeftSide;

    /// <summary>Breaks off all cutscenes and brings figures and camera back to where they began.</summary>
    public void Reset()
    {
        // The cutscenes go before the figures are put back, so that none is left to move them
        // again.
        SceneObject.DestroyNow(_root);
        _root = new("Cutscenes");
        _statuses.Clear();
        _shown.Clear();
        _taken.Clear();
        for (int i = 0; i < _figures.Length; i++)
        {
            var figure = _figures[i];
            (figure.Transform.Position, figure.Transform.Rotation, figure.Transform.LocalScale) = _homes[i];
            figure.blurHelper!.isOmitBlur = false;
            figure.GetShaderFinderComponent()!.ResetShaders();
        }
        // Only the first call records the view; later ones keep it and undo what a cutscene did to
        // the camera.
        _view ??= (DirectorCamera.position, DirectorCamera.rotation, DirectorCamera.fieldOfView);
        (DirectorCamera.position, DirectorCamera.rotation, DirectorCamera.fieldOfView) = _view.Value;
    }

    /// <summary>Plays a row of SDBattleReel.</summary>
    public void PlaySkill(string reelId, KZCharacterBase caster, KZCharacterBase[] targets, Outcome outcome)
    {
        // Comes before the fields are set, so no cutscene of the skill before can send events that
        // would be answered with the new values.
        Reset();
        _skill = SDBattleReel.GetElement(reelId)!;
        _caster = caster;
        _targets = targets;
        _outcome = outcome;

        // Type 0 plays the prefab of the row as it is. For other types the builder names the
        // prefab, and BuildReel completes the copy.
        var data = _skill.PerformanceType == 0 ? null : KZReelBuilder.BuildCsharpSkillReelData(reelId);
        var cutscene = Create(data is null ? _skill.ReelPath : data.reelPath, []);
        if (!cutscene) return;
        if (data is not null) KZReelBuilder.BuildReel(cutscene, data);
        // Exactly one tag is 1. A kill counts as a hit here; what sets it apart comes later, in
        // Hit and TakeBack.
        cutscene.cutsceneTags = new()
        {
            keyValue =
            {
                ["Miss"] = outcome == Outcome.Miss ? 1 : 0,
                ["Hit"] = outcome is Outcome.Hit or Outcome.Kill ? 1 : 0,
                ["HitCrit"] = outcome == Outcome.Crit ? 1 : 0,
            },
        };
        cutscene.SetFlip(!caster.isLeftSide);
        // Follows BuildReel, so that the groups are bound as it leaves them. Only the first target
        // gets a group; the others are reached through events.
        Bind(cutscene, new() { ["self"] = caster.Object, ["target"] = targets[0].Object });
        Play(cutscene, _skill.SectionName);
    }

    /// <summary>Plays the first section of a cutscene.</summary>
    public void Play(string path, Dictionary<string, SceneObject> actors)
    {
        // Doesn't reset, so it can run beside cutscenes that are already playing.
        var cutscene = Create(path, actors);
        if (cutscene) Play(cutscene, cutscene.directorGroup!.sections[0].name);
    }

    /// <summary>Plays a section of the status cutscene that the figure's model names.</summary>
    public void PlayStatus(KZCharacterBase figure, string section)
    {
        var status = _statuses.GetValueOrDefault(figure);
        // Made at the first need, and again after a Reset, which empties the dictionary.
        if (!status) status = Create(figure.runData.sdCharModel!.StdStatusReelPrefab, new() { ["self"] = figure.Object });
        if (!status) return;
        _statuses[figure] = status;
        // Takes a reused copy back to its start before another section plays.
        status.RewindNoUndo();
        Play(status, section);
    }

    /// <param name="actors">By the names of the groups. Groups that the cutscene doesn't have are ignored.</param>
    public Cutscene? Create(string? path, Dictionary<string, SceneObject> actors)
    {
        var copy = ResourcesLoad.LoadInstantiate(path);
        // Without a prefab the callers in this class simply play nothing.
        if (!copy) return null;
        copy.Transform.SetParent(_root.Transform);
        var cutscene = copy.Get<Cutscene>()!;
        Bind(cutscene, actors);
        return cutscene;
    }

    static void Bind(Cutscene cutscene, Dictionary<string, SceneObject> actors)
    {
        // Groups whose name isn't among the actors keep what they have.
        foreach (var group in cutscene.groups.OfType<ActorGroup>())
            if (actors.TryGetValue(group.name, out var actor)) group.actor = actor;
    }

    static void Play(Cutscene cutscene, string section) => cutscene.PlaySection(section, WrapMode.Once, static () => { });

    void Answer(KZCharacterBase figure, ActorEventType type, string? param)
    {
        Heard?.Invoke(figure, type, param);
        // An event from the caster concerns him alone. One from any other figure concerns all
        // targets: with three targets, a single Showing from the first brings out all three.
        KZCharacterBase[] addressed = figure == _caster ? [figure] : _targets;
        switch (type)
        {
            case ActorEventType.Showing:
                foreach (var shown in addressed) BringOut(shown, ConvertHelper.AToI(param, 1));
                break;
            case ActorEventType.Backing:
                foreach (var shown in addressed) TakeBack(shown);
                break;
            case ActorEventType.GetHit:
                foreach (var target in _targets) Hit(target);
                break;
            case ActorEventType.GetHitTips:
                foreach (var target in _targets) ShowNumber(target);
                break;
            // If param names no row, the case doesn't match and the event goes unanswered.
            case ActorEventType.PlayEffect when SDBattleEffect.GetElement(param ?? "") is { } effect:
                foreach (var target in addressed) Play(effect.ReelEffectPath, new() { ["self"] = target.Object });
                break;
            case ActorEventType.DissolvingChar:
                figure.GetShaderFinderComponent()!.StartDissovling();
                break;
            case ActorEventType.PlayUIEffectTrigger:
                KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(param ?? "", null);
                break;
            case ActorEventType.HeroBattleExitShow:
                PlayStatus(figure, figure.runData.sdCharModel!.Exit);
                break;
        }
    }

    /// <summary>
    /// A second call for the same figure does nothing until the next Reset. Places below 1 count as
    /// 1.
    /// </summary>
    void BringOut(KZCharacterBase figure, int preferredPlace)
    {
        if (!_shown.Add(figure)) return;
        figure.blurHelper!.isOmitBlur = true;
        Move(figure, _skill!.ReelEnterPath, "Self_EnterPos", ShowingPlace(figure, int.Max(preferredPlace, 1)));
    }

    void TakeBack(KZCharacterBase figure)
    {
        // Foes of the caster who were killed stay where they are. The last test also marks the
        // figure as taken back, so it must come after the others.
        bool isDead = _outcome == Outcome.Kill && IsAcross && figure != _caster;
        if (isDead || !_shown.Contains(figure) || !_taken.Add(figure)) return;
        // The figure has to be one of those given to the constructor, or it has no home to look
        // up.
        Move(figure, _skill!.ReelBackPath, "Self_BackPos", _homes[Array.IndexOf(_figures, figure)].Position);
    }

    /// <summary>
    /// The goal is handed over as an actor: an empty object in the group of that name. It lies
    /// under _root and so goes with the next Reset.
    /// </summary>
    void Move(KZCharacterBase figure, string path, string placeGroup, Vector3 position)
    {
        var place = new SceneObject(placeGroup);
        place.Transform.SetParent(_root.Transform);
        place.Transform.Position = position;
        Play(path, new() { ["self"] = figure.Object, [placeGroup] = place });
    }

    /// <summary>The rows of SDBattleShowPos: 1 to 10 are for one side, 11 to 14 for a caster and the others for his foes.</summary>
    Vector3 ShowingPlace(KZCharacterBase figure, int preferredPlace)
    {
        // Foes are counted in the order of the targets. On one side the caster belongs to the
        // group too, and the order is that of the stage.
        var group = IsAcross ? _targets : Array.FindAll(_figures, other => other == _caster || _targets.Contains(other));
        // Groups of each size have their own run of rows: size 1 starts at 0, size 2 at 1, size 3
        // at 3. The second of three gets 3 + 1 = 4, which is key 5 on one side and key 19 for
        // foes.
        int inGroup = group.Length * (group.Length - 1) / 2 + Array.IndexOf(group, figure);
        bool isCaster = figure == _caster;
        int key = !IsAcross ? 1 + inGroup : isCaster ? 10 + preferredPlace : 15 + inGroup;
        // The places are those of a hero who acts on foes.
        bool isMirrored = IsAcross && figure.isLeftSide != isCaster;
        // The x changes sign for a caster on the right and for targets on the left; a left caster
        // and his right targets take the row as it is.
        var row = SDBattleShowPos.GetElement(key)!;
        // Places are relative to the recorded view, not to where a cutscene has the camera now.
        // PlaySkill's Reset makes sure that there is one.
        return _view!.Value.Position + new Vector3(isMirrored ? -row.PositionX : row.PositionX, row.PositionY, row.PositionZ);
    }

    void Hit(KZCharacterBase target)
    {
        var model = target.runData.sdCharModel!;
        // Every outcome but a kill plays the section for being hit.
        PlayStatus(target, _outcome == Outcome.Kill ? model.Dead : model.GetHit);
    }

    void ShowNumber(KZCharacterBase target)
    {
        // The side is tested first, so a crit on the caster's own side still shows a heal of 30.
        // Hit and Kill share the last case.
        var (trigger, number) = _outcome switch
        {
            _ when !IsAcross => ("Number_Heal", Healing),
            Outcome.Miss => ("Word_Miss", 0),
            Outcome.Crit => ("Number_Crit", CritDamage),
            _ => ("Number_Damage", Damage),
        };
        var context = new KZGameEffectParameter(target, KZGameEffectHolderType._E_EF_HOLDER_SOURCE, target.instanceId);
        context.AddParam("hp", number);
        KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(trigger, context);
    }
}
