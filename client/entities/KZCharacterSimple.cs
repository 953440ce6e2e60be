using Engine;
using Reel;

namespace KZ;

/// <summary>
/// A second model that a character shows, such as a rider. It plays the character's animations and has no data of its own.
/// </summary>
public sealed class KZCharacterSimple : KZBasicEntity
{
    Animator? _pAnimator;

    /// <summary>Null for a model without an animator.</summary>
    CharacterGraph? _pPlayGraph;

    /// <summary>Made on first use.</summary>
    Cutscene? _pStatusReel;

    KZPrefabNodeBindingComponent? _pBindingComp;
    KZPrefabShaderFinderComponent? _pShaderFinderComponent;

    /// <summary>Null only before <see cref="InitSimpleAvatar"/>.</summary>
    public Transform selfTrans { get; private set; } = null!;

    /// <inheritdoc cref="selfTrans"/>
    public SDCharacterModel sdModel { get; set; } = null!;

    /// <inheritdoc cref="KZCharacterBase.blurHelper"/>
    public ScreenBlurHelper? blurHelper { get; set; }

    /// <summary>False when the model can't be loaded.</summary>
    /// <param name="useExistObject">The child's object came with the parent's model and carries its own model already.</param>
    public bool InitSimpleAvatar(SDCharacterModel model, bool useExistObject)
    {
        sdModel = model;
        selfTrans = Transform;
        KZPlayableGraphBindingComponent? clips = null;
        if (!useExistObject)
        {
            var template = CharacterModels.LoadTemplate(model.PrefabPath);
            if (!template) return false;
            SceneObject.Copy(template, Transform).Name = Utils.PureFileName(model.PrefabPath);
            if (!SDHelper.GetSDIsZeroString(model.PlayableGraphPath)) clips = CharacterGraph.LoadClips(model.PlayableGraphPath, Transform);
        }
        if (!clips) clips = GetBelow<KZPlayableGraphBindingComponent>();

        _pAnimator = GetBelow<Animator>();
        if (_pAnimator) _pPlayGraph = new(_pAnimator, clips);
        _pPlayGraph?.Build();
        _pBindingComp = GetBelow<KZPrefabNodeBindingComponent>();
        _pShaderFinderComponent = CharacterModels.FindShaderFinder(_pBindingComp);
        return true;
    }

    /// <summary>Unlike a character, a child keeps its graph, so the time that <see cref="IsFinishedAnim"/> uses runs on.</summary>
    public bool RunStateAnim(string anim, float dt, bool doSetInput)
    {
        if (_pPlayGraph is null) return true;
        if (!_pPlayGraph.IsValid) _pPlayGraph.Build();
        if (doSetInput) _pPlayGraph.Play(anim);
        else _pPlayGraph.LastName = anim;
        return true;
    }

    public bool SetAnimSpeed(float speed)
    {
        _pPlayGraph?.SetSpeed(speed);
        return true;
    }

    /// <summary>True for any animation but the last one that was run.</summary>
    public bool IsFinishedAnim(string anim) => _pPlayGraph?.IsFinished(anim) ?? true;

    public bool IsRunningStateAnim(string anim) => _pAnimator && _pAnimator.GetState().Is(anim);

    public void PlayStatusReel(string section, float speed, WrapMode mode)
    {
        const int StatusIdOffset = 1000;
        if (!_pStatusReel)
        {
            _pStatusReel = KZGameBattleMgr.getInstance.battleShowExpress.CreateCharacterStatus(
                instanceId + StatusIdOffset, sdModel.StdStatusReelPrefab, "STATUS_CHILD", Object);
        }
        if (!_pStatusReel || _pStatusReel.GetSectionByName(section) is not { } found) return;
        bool isPlaying = _pStatusReel.isActive && !_pStatusReel.isPaused;
        if (isPlaying && _pStatusReel.playingWrapMode == mode && _pStatusReel.playingSection == found) return;

        Logger.LogLine("Child PlayStatusReel {0} {1} {2}", _pStatusReel.isPaused, _pStatusReel.playingWrapMode, section);
        _pStatusReel.RewindNoUndo();
        _pStatusReel.playbackSpeed = speed;
        _pStatusReel.PlaySection(found, mode);
    }

    public void StopStatusReel()
    {
        if (_pStatusReel && _pStatusReel.isActive && !_pStatusReel.isPaused) _pStatusReel.Stop();
    }

    public bool DestroyPlayableGraph()
    {
        _pPlayGraph?.Destroy();
        return true;
    }

    public KZPrefabShaderFinderComponent? GetShaderFinderComponent()
    {
        if (!_pShaderFinderComponent) return null;
        _pShaderFinderComponent.UsingUniqueMaterial();
        return _pShaderFinderComponent;
    }

    /// <summary>Ignored: the cutscene's clip animates the model by itself.</summary>
    public override void OnStatePlayAnimatorStateClip(string clipName, bool isEnter, float delta) { }

    public override KZPrefabNodeBindingComponent? GetEFBindingNode() => _pBindingComp;

    public override Transform? FindBindNodeByName(string nodeName) => _pBindingComp ? _pBindingComp.FindTransformByName(nodeName) : null;

    public override Transform[]? FindBindNodesByGroupName(string groupName) =>
        _pBindingComp ? _pBindingComp.FindTransformsByGroupName(groupName) : null;

    public override T? FindBindNodeByName<T>(string nodeName) where T : class =>
        _pBindingComp ? _pBindingComp.FindComponentByName<T>(nodeName) : null;

    public override T[]? FindBindNodesByGroupName<T>(string groupName) =>
        _pBindingComp ? _pBindingComp.FindComponentsByGroupName<T>(groupName) : null;
}
