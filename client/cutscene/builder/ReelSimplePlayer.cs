using System;
using Engine;
using Reel;

namespace KZ;

/// <summary>Plays the section "default" of a cutscene in the scene when it is enabled, clicked or called, once or again and again.</summary>
public sealed class ReelSimplePlayer : ScriptComponent
{
    const string PlayedSection = "default";

    public Cutscene? playingScene;
    public KZReelPlayerPhase playPhase;

    /// <summary>The id that <see cref="StartPlayReel"/> must pass.</summary>
    public string reelId = "";

    /// <summary>The seconds from the trigger to the play.</summary>
    public float delayTime;

    /// <summary>The seconds from the end of a play to the delay of the next. Negative plays once.</summary>
    public float restartTimeAfterDone = -1;

    bool _isTrigger;

    /// <summary>The seconds since the trigger. Negative while it pauses between two plays.</summary>
    float _curDelta;

    BoxCollider? collider;
    Action? _pFinishCallback;

    public void StartPlayReel(string id)
    {
        if (playPhase == KZReelPlayerPhase.Script && id == reelId) _isTrigger = true;
    }

    /// <summary>Called after each play.</summary>
    public void SetFinishCallback(Action? callback) => _pFinishCallback = callback;

    protected override void EnableStep()
    {
        if (playPhase == KZReelPlayerPhase.Enabled) _isTrigger = true;
    }

    protected override void FrameStep()
    {
        if (!playingScene || playingScene.isActive) return;
        if (!_isTrigger)
        {
            _isTrigger = playPhase == KZReelPlayerPhase.Click && IsClicked();
            return;
        }
        _curDelta += Time.Delta;
        if (_curDelta >= delayTime) Play(playingScene);
    }

    bool IsClicked()
    {
        if (Input.Pointers is not [{ Phase: PointerPhase.Began } press]) return false;
        if (!collider) collider = GetBelow<BoxCollider>();
        var camera = Camera.Main;
        return collider && camera && Physics.RayCast(camera.ScreenRay(press.Position), out var hit) && hit.Collider.Object == collider.Object;
    }

    void Play(Cutscene cutscene)
    {
        if (!cutscene.PlaySection(PlayedSection, WrapMode.Once, () => Finish(cutscene))) Disarm();
    }

    void Finish(Cutscene played)
    {
        played.Rewind();
        if (!this) return;
        if (restartTimeAfterDone >= 0) _curDelta = -restartTimeAfterDone;
        else
        {
            Disarm();
            if (playPhase == KZReelPlayerPhase.Enabled) Enabled = false;
        }
        _pFinishCallback?.Invoke();
    }

    void Disarm()
    {
        _isTrigger = false;
        _curDelta = 0;
    }
}
