using System;
using Engine;
using Engine.Pointers;
using Engine.UI;
using static KZ.UIBarStatusType;

namespace KZ;

/// <summary>
/// The bar of one character in a battle: HP, shield, pressure, action points and buffs. It is also the place to tap, hold and drop items
/// on. The HUD makes and moves it.
/// </summary>
public sealed partial class UIInternalBarInfo : ScriptComponent, IPointerDown
{
    /// <summary>How long a change of HP is animated, and how long a dead character's bar stays.</summary>
    const float Seconds = 0.5f;

    const UIBarStatusType Answering = STATUS_GREEN_WAIT | STATUS_RED_WAIT | STATUS_MOVE_FRONT | STATUS_MOVE_BACK;

    static readonly Vector2 s_rightOffset = new(0, -6);
    static readonly Color s_gain = new(0.5f, 1, 0.5f), s_loss = new(1, 0.5f, 0.5f);

    public Slider hpPercent = null!;

    /// <summary>The colour of the HP on the player's side, and on the enemies'.</summary>
    public Color leftColor = Color.White, rightColor = Color.White;

    /// <summary>Shows the part of the HP that was just lost or gained.</summary>
    public Slider hpChangeSlider = null!;
    public Image hpChangeImage = null!;

    public SceneObject hpPercentObject = null!;
    public Slider pressurePercent = null!;
    public SceneObject pressurePercentObject = null!;
    public Slider blockHpPrecent = null!;

    /// <summary>Shown while the character has one action point, and while it has more.</summary>
    public SceneObject roundOnce = null!, roundTwice = null!;

    public UIBaseList buffList = null!;

    /// <summary>Seen when the character has more buffs than the bar has room for.</summary>
    public SceneObject moveBuffImage = null!;

    /// <summary>Not used: always hidden.</summary>
    public SceneObject selfTurn = null!;

    public Button passTurnButton = null!, switchFrontButton = null!, switchBackButton = null!;

    /// <summary>How far the bar reaches above the character's node "top", in units of the canvas.</summary>
    public float roomAboveTop;

    int _nPlayerInstId;

    /// <inheritdoc cref="Holder"/>
    KZCharacterBase? _pHolder;

    /// <summary>How many pixels the bar lies above its character's place.</summary>
    float _fBarOffset;

    /// <summary>The character's share of HP, and the share at which the running animation began.</summary>
    float _realHpPercent = 1, _lastHpPercent = 1;

    float _hpChangeDeltaTime;
    /// <summary>Whether a tap on the character is a command.</summary>
    bool isRspClick = true;

    /// <summary>True after a hold, because the click that follows its end must not be treated as a tap.</summary>
    bool _isHoldPressed;

    Action<int>? _pBtnCallback, _pHoldPressedCallback;

    /// <summary>Called for a tap or an item that does nothing. Gets the key of the text that says why, or null when the HUD knows why.</summary>
    public Action<string?>? Refused { get; set; }

    /// <summary>Null once the character has begun to die.</summary>
    public KZCharacterBase? Holder => _pHolder ? _pHolder : null;

    public UIBarStatusType LastStatus { get; private set; }

    /// <summary>True once the character has begun to die. The HUD then stops updating this bar.</summary>
    public bool IsShouldMove { get; private set; }

    public void InitStatus(UIBarStatusType status, int playerInstId, float barOffset)
    {
        _nPlayerInstId = playerInstId;
        _fBarOffset = barOffset;
        _pHolder = KZGameBattleMgr.getInstance.GetRoundPlayer(playerInstId);
        var isLeft = _pHolder && _pHolder.isLeftSide;
        hpPercent.Fill!.Get<Image>()!.Color = isLeft ? leftColor : rightColor;
        pressurePercentObject.SetActive(isLeft);
        ((RectTransform)hpPercentObject.Transform).AnchoredPosition = isLeft ? Vector2.Zero : s_rightOffset;
        WireInput();
        IsShouldMove = false;
        SetStatus(status);
    }

    /// <summary>Gets the character's instance id.</summary>
    public void SetBtnCallback(Action<int>? callback) => _pBtnCallback = callback;

    /// <inheritdoc cref="SetBtnCallback"/>
    public void SetHoldPressedCallback(Action<int>? callback) => _pHoldPressedCallback = callback;

    public void InitHp()
    {
        if (!_pHolder) return;
        _realHpPercent = _lastHpPercent = _pHolder.runData.fHpPercent;
        hpPercent.SetSilently(_realHpPercent);
        hpChangeSlider.SetSilently(_realHpPercent);
        ShowPressureAndShield(_pHolder.runData);
    }

    public void UpdateHp()
    {
        if (!_pHolder) return;
        var old = _realHpPercent;
        if (_pHolder.GetCurStateType >= (int)KZCharacterState.StateType.E_DIEING)
        {
            CallLater(Hide, Seconds);
            IsShouldMove = true;
            _pHolder = null;
            _realHpPercent = 0;
            pressurePercent.SetSilently(0);
            blockHpPrecent.SetSilently(0);
        }
        else
        {
            _realHpPercent = _pHolder.runData.fHpPercent;
            ShowPressureAndShield(_pHolder.runData);
        }
        if (old != _realHpPercent) StartHpChange(old);
    }

    /// <summary>Advances the change of the HP, and returns whether it still runs.</summary>
    public bool UpdateHpChange()
    {
        if (_lastHpPercent == _realHpPercent) return false;
        var share = _hpChangeDeltaTime / Seconds;
        if (share < 1)
        {
            var moving = _lastHpPercent < _realHpPercent ? hpPercent : hpChangeSlider;
            moving.SetSilently(_lastHpPercent + share * (_realHpPercent - _lastHpPercent));
            _hpChangeDeltaTime += Time.Delta;
            return true;
        }
        hpPercent.SetSilently(_realHpPercent);
        hpChangeSlider.SetSilently(_realHpPercent);
        _lastHpPercent = _realHpPercent;
        _hpChangeDeltaTime = 0;
        return false;
    }

    public void UpdateHpBarPos()
    {
        if (!_pHolder || IsShouldMove) return;
        var camera = KZCameraManager.getInstance;
        var feet = _pHolder.Transform.Position;
        var point = camera.CastWorldToUIPos(feet);
        Transform.Position = new(point.x, point.y + _fBarOffset, 0);
        if (_pHolder.TopHeight is not { } height) return;
        var top = Transform.ToLocalPoint(camera.CastWorldToUIPos(feet + Vector3.Up * height));
        var rect = (RectTransform)Transform;
        rect.SizeDelta = new(rect.SizeDelta.x, top.y + roomAboveTop);
    }

    public void UpdateActionPoint()
    {
        if (!_pHolder) return;
        var points = _pHolder.runData.iActionPoint;
        roundOnce.SetActive(points == 1);
        roundTwice.SetActive(points > 1);
    }

    public void UpdateBuffList(UIBuffStatusObject[] buffs)
    {
        const int RoomOfOne = 3, RoomOfTwo = 6;
        buffList.SetData(buffs);
        var room = _pHolder && _pHolder.runData.iBulk == 2 ? RoomOfTwo : RoomOfOne;
        moveBuffImage.SetActive(buffs.Length > room);
    }

    public bool TestStatus(UIBarStatusType flag) => (LastStatus & flag) != 0;

    public void ResetStatus() => SetStatus(STATUS_ONLY_HP);

    public void SetStatus(UIBarStatusType status)
    {
        LastStatus = status;
        Object.SetActive(!TestStatus(STATUS_NOTHING));
        passTurnButton.Object.SetActive(TestStatus(STATUS_SELF_PASS_TURN));
        switchFrontButton.Object.SetActive(TestStatus(STATUS_MOVE_FRONT));
        switchBackButton.Object.SetActive(TestStatus(STATUS_MOVE_BACK));
        isRspClick = TestStatus(Answering);
    }

    protected override void CreateStep() => selfTurn.SetActive(false);

    void Hide() => Object.SetActive(false);

    void ShowPressureAndShield(KZCharacterRunData runData)
    {
        pressurePercent.SetSilently(runData.iCurPressure / SDHelper.GetSDConfigValueFloat("PressureMaxValue"));
        blockHpPrecent.SetSilently((float)runData.blockHp / runData.iMaxHp);
    }

    void StartHpChange(float old)
    {
        KZBattleStatus.isHpSliderChange = true;
        _hpChangeDeltaTime = 0;
        _lastHpPercent = old;
        var isGain = old < _realHpPercent;
        hpChangeImage.Color = isGain ? s_gain : s_loss;
        hpPercent.SetSilently(isGain ? old : _realHpPercent);
        hpChangeSlider.SetSilently(isGain ? _realHpPercent : old);
    }
}
