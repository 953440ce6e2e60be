using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The screen over a level. The player moves the hero with its buttons, or with a drag over the picture.</summary>
public sealed partial class UILevelControl : IUIBase
{
    enum InputState { Idle = -1, Released, Button, Drag = 3 }

    /// <summary>In pixels: a drag that leads further away from its beginning makes the hero run.</summary>
    const float RunDistance = 150;

    const float UsualRunRate = 1.1f;

    /// <summary>The floor and the hour. Not used: always hidden.</summary>
    public Label? infoText;

    /// <summary>Not used: always hidden.</summary>
    public Toggle? triggerBattleToggle;

    public Label levelNameText = null!;
    public RawImage? headRawImage;

    /// <summary>Shows which way the hero walks. It points right.</summary>
    public SceneObject guideArrow = null!;

    /// <summary>Shown when the player presses the action button where there is nothing to use or fight.</summary>
    public SceneObject? actTip;

    /// <summary>Shown when the player wants the hero to walk in a direction that is closed.</summary>
    public SceneObject? wayTip;

    /// <summary>The speed of the last drag, as a multiple of the hero's usual one.</summary>
    public float moveSpeed = 1;

    InputState _nState = InputState.Idle;
    float _fAcceleSpeedRate;
    Vector3 _inputDir, _firstPos;
    int _iCurHour, _iCurFloor = -1;
    KZCharacterHero? _hero;
    UILive2D? _live2d;

    /// <summary>Whether the present press or drag has shown <see cref="wayTip"/>.</summary>
    bool _isWayTold;

    static KZCtrlAdaptor Control => KZCtrlAdaptor.getInstance;

    [Message] public void OnLeftBtnPress() => HoldButton(Vector3.Left);
    [Message] public void OnLeftBtnRelease() => _nState = InputState.Released;
    [Message] public void OnRightBtnPress() => HoldButton(Vector3.Right);
    [Message] public void OnRightBtnRelease() => _nState = InputState.Released;

    [Message]
    public void OnBgPress()
    {
        _nState = InputState.Drag;
        _isWayTold = false;
        _firstPos = Input.Position;
    }

    [Message] public void OnBgRelease() => _nState = InputState.Released;

    [Message]
    public void OnTriggerBtnPress()
    {
        bool canAct = CanAct();
        Control.OnClickTrigger();
        if (!canAct) EngineUtils.Restart(actTip);
    }

    [Message] public void OnTriggerBtnRelease() { }

    [Message] public void OnClickMoveTypeBtn() => UIManager.OpenSingle(UITypes._UI_LEVEL_HEROMOVETYPE, isDirect: false);

    /// <param name="subPage">The page of the character sheet that is shown first.</param>
    [Message]
    public void OnClickCharacterInfo(int subPage)
    {
        WwiseHelper.SetState(SDSoundState.GetElement("Layout_Open"));
        if (UIManager.OpenSingle(UITypes._UI_LEVEL_CHARACTER) is UICharacter sheet)
            sheet.Set(KZDataModelMgr.getInstance.CharacterModel.matesList, subPage, null);
    }

    public override void OnShow()
    {
        base.OnShow();
        _nState = InputState.Idle;
        _fAcceleSpeedRate = SDHelper.GetSDConfigValueFloat("AcceleSpeedRate");
        if (!_hero) _hero = KZEntityMgr.getInstance.GetHero();
        ShowFloor();
        StartTicker();
        if (!_live2d) LoadLive2D();
    }

    /// <summary>
    /// Also stops the hero, because a held button that gets hidden sends no release, and ends the tips, which would play again when the
    /// screen is shown.
    /// </summary>
    public override void OnHide()
    {
        base.OnHide();
        if (actTip) actTip.SetActive(false);
        if (wayTip) wayTip.SetActive(false);
        _nState = InputState.Idle;
        Control.OnStopMove();
    }

    public override void OnClear()
    {
        base.OnClear();
        KZCtrlAdaptor.DestroyInstance();
    }

    public override void OnTick(float dt)
    {
        base.OnTick(dt);
        UpdateStatus();
    }

    /// <summary>For keyboards; nothing calls it.</summary>
    public void UpdateKeyboard()
    {
        if (Input.WentDown(KeyCode.A)) OnLeftBtnPress();
        if (Input.WentDown(KeyCode.D)) OnRightBtnPress();
        if (Input.WentUp(KeyCode.A) || Input.WentUp(KeyCode.D)) _nState = InputState.Released;
        if (Input.WentDown(KeyCode.O)) KZLevelLightning.instance!.StartLightning();
        if (Input.WentDown(KeyCode.C)) KZLevelLightning.instance!.CloseLightning();
    }

    protected override void OnPreInit()
    {
        base.OnPreInit();
        if (infoText) infoText.Object.SetActive(false);
        if (triggerBattleToggle) triggerBattleToggle.Object.SetActive(false);
    }

    static bool CanAct() =>
        Array.Exists(SceneObject.FindAll<KZElement>(), static element => element.TakesClick)
        || Array.Exists(SceneObject.FindAll<KZCharacterMonster>(), static monster => monster.IsHeroNear);

    void HoldButton(Vector3 direction)
    {
        _nState = InputState.Button;
        _isWayTold = false;
        _inputDir = direction;
    }

    void UpdateStatus()
    {
        switch (_nState)
        {
            case InputState.Released:
                StopWalk();
                _nState = InputState.Idle;
                break;
            case InputState.Button:
                Walk(_inputDir, 1);
                break;
            case InputState.Drag:
                Follow(Input.Position.x - _firstPos.x);
                break;
            default:
                guideArrow.SetActive(false);
                break;
        }
        Control.OnOtherState();
        if (_hero && (_hero.curFloor != _iCurFloor || AppHelper.gameWorldHour != _iCurHour)) ShowFloor();
    }

    /// <param name="distance">How far to the right of its beginning the drag is, in pixels.</param>
    void Follow(float distance)
    {
        if (distance == 0) return;
        if (_fAcceleSpeedRate <= 0) _fAcceleSpeedRate = UsualRunRate;
        moveSpeed = MathF.Abs(distance) > RunDistance ? _fAcceleSpeedRate : 1;
        Walk(distance > 0 ? Vector3.Right : Vector3.Left, moveSpeed);
    }

    void Walk(Vector3 direction, float speed)
    {
        if (!Control.CanMove(direction))
        {
            if (!_isWayTold) EngineUtils.Restart(wayTip);
            _isWayTold = true;
            // The same drag may have made her walk in the open direction until now.
            StopWalk();
            return;
        }
        Control.OnStartMove(direction, speed);
        guideArrow.SetActive(true);
        guideArrow.Transform.LocalScale = new(direction.x < 0 ? -1 : 1, 1, 1);
    }

    void StopWalk()
    {
        Control.OnStopMove();
        guideArrow.SetActive(false);
    }

    void ShowFloor()
    {
        int floor = _hero ? _hero.curFloor : 0;
        if (floor != _iCurFloor) levelNameText.Text = string.Format(LocalizationHelper.GetLocalDict("IDS_LEVEL_NAME"), floor);
        _iCurFloor = floor;
        _iCurHour = AppHelper.gameWorldHour;
        if (infoText) infoText.Text = Utils.IsDebugBuild() ? $"Floor: {_iCurFloor}\nTime: {_iCurHour}" : "";
    }

    /// <summary>The hero's portrait model is in the scene and is destroyed with it.</summary>
    void LoadLive2D()
    {
        var root = new SceneObject("Live2D");
        root.Add<RectTransform>();
        if (!_hero || _hero.runData.sdCharModel is not { } model || SDHelper.GetSDIsZeroString(model.Live2DPrefab)) return;
        var portrait = EngineUtils.AddChild(root, ResourcesLoad.LoadObject(model.Live2DPrefab) as SceneObject);
        _live2d = portrait.Get<UILive2D>();
    }
}
