using System.Collections.Generic;
using Engine;
using static KZ.KZPlayableGraphBindingComponent;

namespace KZ;

public partial class KZCharacterBase
{
    /// <summary>Null on the animator path, and for a model without an animator.</summary>
    CharacterGraph? _pPlayGraph;

    /// <summary>
    /// Set it before <see cref="InitAvatar"/>. True is the graph path, which plays the clips of <see cref="playableGraphComponent"/>;
    /// false is the animator path, which plays the states of the animator's controller.
    /// </summary>
    public bool IsUsingDirectorApi { get; set; }

    public Animator? CurAnimator { get; private set; }
    public KZPlayableGraphBindingComponent? playableGraphComponent { get; private set; }

    /// <summary>The names of animations that take the place of the usual ones.</summary>
    public Dictionary<KZChangeAnimationType, string> ChangedAnims { get; } = [];

    public override Animator? GetEFAnimator() => CurAnimator;

    /// <summary>Builds a fresh graph, which idles.</summary>
    public void CreatePlayableGraph()
    {
        _pPlayGraph?.Build();
        _pPlayGraph?.LastName = IdleClip;
    }

    /// <summary>False on the animator path.</summary>
    public bool DestroyPlayableGraph()
    {
        _pPlayGraph?.Destroy();
        return IsUsingDirectorApi;
    }

    /// <summary>Plays an animation from its start. An unknown one is logged, and the character idles.</summary>
    /// <param name="dt">The seconds of the cross-fade on the animator path.</param>
    /// <param name="doSetInput">On the graph path, false leaves the fresh graph idling.</param>
    public bool RunStateAnim(string anim, float dt, bool doSetInput)
    {
        if (IsUsingDirectorApi)
        {
            CreatePlayableGraph();
            if (doSetInput) _pPlayGraph?.Play(anim);
            RunChildStateAnim(anim, dt);
        }
        else if (!TryCrossFade(anim, dt))
        {
            CharacterGraph.LogMissingClip(anim);
            TryCrossFade(IdleClip, dt);
        }
        return true;
    }

    public bool SetAnimSpeed(float speed)
    {
        SetChildAnimSpeed(speed);
        if (IsUsingDirectorApi) _pPlayGraph?.SetSpeed(speed);
        else if (CurAnimator) CurAnimator.Speed = speed;
        return true;
    }

    /// <summary>Always true on the animator path.</summary>
    public bool CouldRunStateAnim(string anim) => !IsUsingDirectorApi || _pPlayGraph?.FindClip(anim) != null;

    /// <summary>True for an unknown animation, and on the graph path for any but the last one that was run.</summary>
    public bool IsFinishedAnim(string anim)
    {
        if (IsUsingDirectorApi) return _pPlayGraph?.IsFinished(anim) ?? true;
        if (!CurAnimator || !CurAnimator.HasState(anim)) return true;
        var state = CurAnimator.GetState();
        return state.Is(anim) && !state.Loops && state.NormalizedTime >= 1;
    }

    /// <summary>Asks the animator's controller, so it is never true on the graph path.</summary>
    public bool IsRunningStateAnim(string anim) => CurAnimator && CurAnimator.GetState().Is(anim);

    public void SetChildAnimSpeed(float speed)
    {
        foreach (var child in ChildCharacters) child.SetAnimSpeed(speed);
    }

    public void RunChildStateAnim(string anim, float dt)
    {
        foreach (var child in ChildCharacters) child.RunStateAnim(anim, dt, doSetInput: true);
    }

    public void PlayChildStatusReel(string section, float speed, WrapMode mode)
    {
        foreach (var child in ChildCharacters) child.PlayStatusReel(section, speed, mode);
    }

    public void StopChildStatusReel()
    {
        foreach (var child in ChildCharacters) child.StopStatusReel();
    }

    bool TryCrossFade(string state, float seconds)
    {
        if (!CurAnimator || !CurAnimator.HasState(state)) return false;
        CurAnimator.CrossFade(state, seconds);
        return true;
    }

    /// <summary>Takes the animator and the clips at or below the transform. The model that was animated before goes on idling.</summary>
    /// <param name="modelID">The row that names the clips, should the model carry none.</param>
    void Animate(Transform from, int modelID)
    {
        var animator = from.GetBelow<Animator>(inactive: true);
        if (animator != CurAnimator)
        {
            _pPlayGraph?.Release();
            _pPlayGraph = null;
            TryCrossFade(IdleClip, 0);
            CurAnimator = animator;
        }
        if (!IsUsingDirectorApi || !animator) return;

        if (_pPlayGraph is null)
        {
            playableGraphComponent = FindClips(from, modelID);
            _pPlayGraph = new(animator, playableGraphComponent);
        }
        CreatePlayableGraph();
    }

    KZPlayableGraphBindingComponent? FindClips(Transform from, int modelID)
    {
        var own = from.GetBelow<KZPlayableGraphBindingComponent>(inactive: true);
        if (own) return own;
        return CharacterGraph.LoadClips(SDCharacterModel.GetElement(modelID)?.PlayableGraphPath, prefabTrans ? prefabTrans : from);
    }
}
