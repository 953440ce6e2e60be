using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;
using Veltra.Framework;

namespace KZ;

/// <summary>Plays a row of <see cref="SDUIFrame"/> on the image beside it.</summary>
public sealed class UIAnimFrameComponent : ScriptComponent
{
    public const string FrameBasePath = "BundleResources/UI/UIFrameBase.prefab";

    readonly List<Sprite?> _frames = [];

    SDUIFrame? _pSDUIFrame;
    Image? _pImg;
    Vector3 _scale;
    int _iFrameIdx;

    /// <summary>Seconds for each frame, and those since the last change.</summary>
    float _fInterval, _fDelta;

    /// <summary>False for a still image.</summary>
    bool isNeedUpdate = true;

    /// <summary>A new image that plays the row. Null, with a line in the log, when its template can't be loaded.</summary>
    public static UIAnimFrameComponent? CreateAnimFrame(string animFrameId)
    {
        var made = ResourcesLoad.LoadInstantiate(FrameBasePath);
        var player = made ? made.Get<UIAnimFrameComponent>() : null;
        if (player) player.InitWithID(animFrameId);
        return player;
    }

    /// <summary>Without such a row the image stays as it is, and the log names the id.</summary>
    [Message]
    public void InitWithID(string uiFmId)
    {
        _frames.Clear();
        _pSDUIFrame = SDUIFrame.GetElement(uiFmId).OrLog(uiFmId);
        if (_pSDUIFrame is null) return;
        _pImg = Get<Image>();
        if (!_pImg)
        {
            _pSDUIFrame = null;
            Log.Error($"{GOUtil.GetAllPath(Object)}: {nameof(UIAnimFrameComponent)} has no image beside it");
            return;
        }
        _fInterval = SDHelper.GetSDSeconds(_pSDUIFrame.Duration) / (_pSDUIFrame.FrameStop - _pSDUIFrame.FrameStart);
        _iFrameIdx = _pSDUIFrame.FrameStart;
        _scale = SDHelper.GetSDVector3(_pSDUIFrame.Scale);
        SetImage();
    }

    /// <summary>Shows the present frame.</summary>
    public void SetImage()
    {
        if (_pSDUIFrame is null || !_pImg) return;
        isNeedUpdate = _pSDUIFrame.FrameStop > _pSDUIFrame.FrameStart && _pSDUIFrame.FrameStart != 0;
        _pImg.Sprite = FrameAt(_iFrameIdx - _pSDUIFrame.FrameStart);
        Transform.LocalScale = _scale;
    }

    /// <summary>Moves the object to its parent's origin, with the row's scale.</summary>
    public void ResetPos()
    {
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalScale = _pSDUIFrame is null ? Vector3.One : _scale;
    }

    protected override void FrameStep()
    {
        _fDelta += AppHelper.deltaTime;
        if (_pSDUIFrame is null || !isNeedUpdate || _fDelta <= _fInterval) return;
        _fDelta = 0;
        _iFrameIdx++;
        if (_iFrameIdx > _pSDUIFrame.FrameStop) _iFrameIdx = _pSDUIFrame.FrameStart;
        SetImage();
    }

    /// <summary>Loads each frame once, and again only when its sprite has been unloaded.</summary>
    Sprite? FrameAt(int index)
    {
        if (index == _frames.Count) _frames.Add(LoadFrame());
        else if (!ReferenceEquals(_frames[index], null) && !_frames[index]) _frames[index] = LoadFrame();
        return _frames[index];
    }

    Sprite? LoadFrame()
    {
        var path = _pSDUIFrame!.FrameFormat;
        try
        {
            if (isNeedUpdate) path = string.Format(path, _iFrameIdx);
        }
        catch (FormatException)
        {
            Log.Error($"{nameof(SDUIFrame)} {_pSDUIFrame.ID}: {path} is no valid {nameof(SDUIFrame.FrameFormat)}");
            isNeedUpdate = false;
            return _pImg!.Sprite;
        }
        return ResourcesLoad.LoadObject(path, typeof(Sprite)) as Sprite;
    }
}
