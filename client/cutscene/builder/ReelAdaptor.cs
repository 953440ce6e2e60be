using System;
using System.Collections.Generic;
using Engine;
using Reel;

namespace KZ;

/// <summary>
/// The scripts' handle on one cutscene, which it owns. Calls made before the cutscene has loaded take effect when it has.
/// </summary>
public sealed partial class ReelAdaptor
{
    const string BlurObjectPath = "BundleResources/ScenePrefab/BlurObject.prefab";

    readonly string _sReelPath;
    readonly SceneObject? _pAttach;

    /// <summary>Whether the cutscene is built from a record before it plays.</summary>
    readonly bool _bIsBuildReel;

    /// <summary>The tags of every play. The cutscene shares them.</summary>
    readonly CutsceneTags _pCurTags;

    /// <summary>The actors that were set before the cutscene had loaded, by their group.</summary>
    readonly Dictionary<string, SceneObject?> _mActors = [];

    /// <summary>Whether the cutscene may still be loaded, so that a play is kept for it.</summary>
    bool _bIsAsync;

    /// <summary>True when it was destroyed before its cutscene had loaded.</summary>
    bool _bIsDestroy;

    bool _bIsFlip;
    float _fPlaySpeed = 1;
    Cutscene? _pCutscene;
    KZSkillReelData? _pReelData;

    static ReelAdaptor() => Game.Ended += static () => EntityWWiseAudioRoot = null;

    /// <summary>Loads the cutscene at once.</summary>
    /// <param name="attach">The object below which it is put, or null.</param>
    public ReelAdaptor(string path, bool isAsync, SceneObject? attach) : this(path, false, attach, false)
    {
        _bIsAsync = isAsync && ResourcesLoad.IsMapped(path);
        if (isAsync)
        {
            ResourcesLoad.AsyncLoad(path, typeof(SceneObject), OnLoaded, null);
            return;
        }
        var loaded = ResourcesLoad.LoadInstantiate(path);
        if (loaded) SetCutsceneObject(loaded);
    }

    /// <summary>Loads nothing: the script hands the object over with <see cref="SetCutsceneObject"/>.</summary>
    /// <param name="isBuild">Nothing plays until <see cref="BuildReel"/> has been called too.</param>
    public ReelAdaptor(string path, bool isBuild, SceneObject? attach, bool isFlip)
    {
        _sReelPath = path;
        _bIsAsync = true;
        _bIsBuildReel = isBuild;
        _pAttach = attach;
        _bIsFlip = isFlip;
        _pCurTags = new() { CutScenePath = path };
    }

    /// <summary>The object on which cutscenes play sounds that don't belong to an actor.</summary>
    public static SceneObject? EntityWWiseAudioRoot { get; set; }

    /// <summary>Null until the first <see cref="AddReelReferObject"/>.</summary>
    public CutsceneReferObjects? refObject { get; private set; }

    /// <summary>Sets the callback for events that cutscenes send to the object: an ActorEventType as a number, and a text.</summary>
    public static void SetActorReelEvent(SceneObject obj, Action<int, string?>? callback) =>
        GetOrAdd<ReelAdaptorEventProxy>(obj).callback = callback;

    public static void PlayEffectTrigger(string triggerId) => KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(triggerId, null);

    /// <summary>Removes the element that the trigger has put on the screen.</summary>
    public static void DismissEffectTrigger(string triggerId)
    {
        if (KZGameEffectMgr.getInstance.LivedUIEffects.Remove(triggerId, out var element) && element) SceneObject.Destroy(element);
    }

    public void SetPlaySpeed(float speed)
    {
        _fPlaySpeed = speed;
        if (_pCutscene) _pCutscene.playbackSpeed = speed;
    }

    public void SetFlip(bool isFlip)
    {
        _bIsFlip = isFlip;
        if (_pCutscene) _pCutscene.SetFlip(isFlip);
    }

    public void ClearTrackTag() => _pCurTags.keyValue.Clear();

    /// <summary>Throws when the tag is set already: clear them first.</summary>
    public void SetTrackTag(string tag, bool isOn) => _pCurTags.keyValue.Add(tag, isOn ? 1 : 0);

    public void SetActor(string groupName, SceneObject? actor)
    {
        if (_pCutscene) _pCutscene.SetGroupActorOfName(groupName, actor);
        else _mActors[groupName] = actor;
    }

    /// <summary>Also has the actor blurred with the scenery, unless its <see cref="ScreenBlurHelper.isOmitBlur"/> is set.</summary>
    public void SetActorWithBlur(string groupName, SceneObject actor)
    {
        GetOrAdd<ScreenBlurHelper>(actor);
        SetActor(groupName, actor);
    }

    /// <inheritdoc cref="SetActorReelEvent"/>
    public void SetActorWithEvent(string groupName, SceneObject actor, Action<int, string?>? callback)
    {
        SetActorWithBlur(groupName, actor);
        SetActorReelEvent(actor, callback);
    }

    /// <summary>Names an object for the cutscene's clips. Throws when the name is taken.</summary>
    public void AddReelReferObject(string name, SceneObject obj)
    {
        refObject ??= new();
        if (_pCutscene) _pCutscene.cutsceneRefObjects = refObject;
        refObject.AddRef(name, obj);
    }

    /// <summary>Sets the object of the cutscene, and destroys the one before.</summary>
    public void SetCutsceneObject(SceneObject? obj)
    {
        if (_pCutscene) Remove(_pCutscene.Object);
        _pCutscene = null;
        if (_bIsDestroy)
        {
            if (obj) Remove(obj);
            return;
        }

        var cutscene = obj ? obj.Get<Cutscene>() : null;
        if (!cutscene)
        {
            Log.Error($"{_sReelPath} can't be played: there is no object with a Cutscene");
            if (obj) Remove(obj);
            _bIsAsync = false;
            return;
        }
        if (!ScreenBlurHelper.staticBlurMat) ResourcesLoad.LoadInstantiate(BlurObjectPath);
        if (_pAttach) cutscene.Transform.Parent = _pAttach.Transform;
        _pCutscene = cutscene;
        cutscene.cutsceneRefObjects = refObject;
        cutscene.cutsceneTags = _pCurTags;
        cutscene.playbackSpeed = _fPlaySpeed;
        cutscene.SetFlip(_bIsFlip);
        foreach (var (groupName, actor) in _mActors) cutscene.SetGroupActorOfName(groupName, actor);
        _mActors.Clear();

        if (_bIsBuildReel) BuildReel(_pReelData);
        else AutoPlay();
    }

    /// <summary>Sets the cutscene up from a record. Does nothing unless the constructor was told to wait for one.</summary>
    public void BuildReel(KZSkillReelData? data)
    {
        if (!_bIsBuildReel || _bIsDestroy) return;
        _pReelData = data;
        if (data is null || !_pCutscene) return;
        KZReelBuilder.BuildReel(_pCutscene, data);
        AutoPlay();
    }

    /// <summary>Destroys the cutscene, also one that is still being loaded.</summary>
    public void Destroy()
    {
        if (!_pCutscene)
        {
            _bIsDestroy = true;
            return;
        }
        EndPlay(_pCutscene, _pCutscene.defaultStopMode);
        // The finish callback may have destroyed it already.
        if (_pCutscene) Remove(_pCutscene.Object);
        _pCutscene = null;
    }

    void OnLoaded(EngineObject? asset, object? _)
    {
        if (asset is SceneObject template && template) SetCutsceneObject(SceneObject.Copy(template));
        else _bIsAsync = false;
    }

    /// <summary>The object is switched off first, so that its cutscene ends now and not when the frame does.</summary>
    static void Remove(SceneObject obj)
    {
        obj.SetActive(false);
        SceneObject.Destroy(obj);
    }

    static T GetOrAdd<T>(SceneObject obj) where T : Component, new()
    {
        var found = obj.Get<T>();
        return found ? found : obj.Add<T>();
    }
}
