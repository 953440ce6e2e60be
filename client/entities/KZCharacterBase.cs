using System;
using System.Collections.Generic;
using Engine;
using Reel.ActionClips;

namespace KZ;

/// <summary>
/// One character of a level or a battle, built by <see cref="KZEntityFactory"/>. Its model hangs below its object.
/// Its numbers are in a <see cref="KZCharacterRunData"/>, which outlives it.
/// </summary>
public partial class KZCharacterBase : KZBasicEntity
{
    const int BossType = 2;

    /// <summary>By their ids, in the order of addition.</summary>
    readonly OrderedDictionary<int, KZGameBattleIProcedure> _procedures = [];

    bool _isReelWorking = true;

    /// <summary>Null only before <see cref="InitWithData"/>.</summary>
    public KZCharacterRunData runData { get; private set; } = null!;

    /// <summary>The row that the character was created from; a transformation changes only the run data's.</summary>
    public SDCharacter SDData { get; protected set; } = null!;

    /// <summary>The run data's id, which another character of the same run data shares.</summary>
    public override int instanceId => runData?.instanceId ?? base.instanceId;

    public KZBattleBuffContainer buffContainer => runData.buffContainer;

    /// <summary>The passive skills that act in the running battle.</summary>
    public IReadOnlyList<KZGameBattleIProcedure> Procedures => _procedures.Values;

    public virtual KZEntityType entityType => KZEntityType.None;

    /// <summary>The left side is the player's.</summary>
    public bool isLeftSide => entityType == KZEntityType.MainHero;

    public bool isBoss => SDData.Type == BossType;
    public bool isMainHero { get; set; }

    /// <summary>The instance id of the character that summoned this one.</summary>
    public int spawnerID { get; set; }

    public bool IsPaused { get; set; }

    /// <summary>The action points that were spent so far.</summary>
    public int allActionPoint { get; private set; }

    public int iMoveSpeed { get => runData.iSceneSpeed; set => runData.iSceneSpeed = value; }

    /// <summary>Receives the actor events of cutscenes; the battle or the level installs it.</summary>
    public Action<ActorEventType, string?>? reelEvents { get; set; }

    public bool InitWithData(SDCharacter sdChar, KZCharacterRunData pRunData)
    {
        ReleaseRunData();
        runData = pRunData;
        runData.holder = this;
        runData.HandBuffsTo(this);
        runData.iSceneSpeed = SDHelper.GetSDConfigValueInt("SceneMoveSpeed");
        SDData = sdChar;
        return true;
    }

    public bool ClearCharacter()
    {
        ReleaseRunData();
        DestroyPlayableGraph();
        return true;
    }

    public override void Tick(float dt)
    {
        TickStates(dt);
        buffContainer.OnTick(dt);
    }

    public void AddProcedure(KZGameBattleIProcedure procedure) => _procedures[procedure.ProcedureInstID] = procedure;

    public void RemoveProcedure(KZGameBattleIProcedure procedure) => _procedures.Remove(procedure.ProcedureInstID);

    /// <summary>0 is treated as 1.</summary>
    public void UseActionPoint(int usePoint)
    {
        allActionPoint += usePoint == 0 ? 1 : usePoint;
        runData.UseActionPoint(usePoint);
    }

    public void AddActionPoint(int addPoint) => runData.UseActionPoint(-addPoint);

    /// <summary>Gives the character fresh copies of its current row's skills, which talents and abilities may then change.</summary>
    public void RecreateSkillList()
    {
        runData.skillDataList.Clear();
        foreach (var skill in RowLookup.Listed(runData.sdCharacter!.Skills, SDBattleSkill.GetElement))
            runData.AddSkill(SDBattleSkill.CloneOne(skill));
    }

    public void MoveTo(float x, float y, float z)
    {
        Transform.Position = new(x, y, z);
        KZBattleStatus.isHasCharacterMoving = true;
    }

    public void MoveByOffset(float x, float y, float z) => Transform.Position += new Vector3(x, y, z);

    /// <summary>Aims the character's +z along the direction. A zero direction changes nothing.</summary>
    public void Face(Vector3 direction)
    {
        if (direction != Vector3.Zero) Transform.Rotation = Quaternion.LookRotation(direction, Vector3.Up);
    }

    public void DoJump() { }

    public void SetRigidBodyStatus(bool status) { }

    public override bool IsReelEventWorking() => _isReelWorking;

    public void SetReelEventWorking(bool v) => _isReelWorking = v;

    public override void OnReelEvent(ActorEventType type, string? param) => reelEvents?.Invoke(type, param);

    /// <summary>Ignored: the cutscene's clip animates the model by itself.</summary>
    public override void OnStatePlayAnimatorStateClip(string clipName, bool isEnter, float delta) { }

    public override void OnWWiseAudio(string evtName, int opCode, int opParam, bool isGameObj)
    {
        var target = isGameObj ? Object : KZEntityMgr.getInstance.GetRoot;
        switch ((ReelSoundCode)opCode)
        {
            case ReelSoundCode.Play: WwiseHelper.Play(evtName, target, null); break;
            case ReelSoundCode.Pause: WwiseHelper.Pause(evtName, target, 0); break;
            case ReelSoundCode.Resume: WwiseHelper.Resume(evtName, target, 0); break;
            case ReelSoundCode.Stop: WwiseHelper.Stop(evtName, target, 0); break;
        }
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        SetUpStates();
    }

    protected override void OnDestroyed() => ClearCharacter();

    /// <summary>Leaves the holder alone when a newer character has taken the run data over.</summary>
    void ReleaseRunData()
    {
        if (ReferenceEquals(runData?.holder, this)) runData!.ReleaseHolder();
    }
}
