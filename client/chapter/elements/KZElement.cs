using System;
using System.Globalization;
using Engine;

namespace KZ;

/// <summary>Something that stands in a level and begins an event when the hero comes, leaves or acts beside it.</summary>
public sealed class KZElement : KZBasicEntity, ITriggerEnter, ITriggerLeave
{
    const string GroundTag = "Ground";

    KZNextEvent _levelEvent = new();
    bool _bHeroInsideCollider, _bLevelEventFired;

    /// <summary>It still falls to the ground.</summary>
    bool _bDropping = true;

    /// <summary>Made of the row, the floor and the point, so it is the same in every run.</summary>
    public long lInstanceID { get; private set; }

    public KZElementPoint? elementPoint { get; private set; }

    static KZCtrlAdaptor Control => KZCtrlAdaptor.getInstance;

    public void InitEvent(SDLevelEvent row, KZElementPoint point)
    {
        lInstanceID = long.Parse($"{row.ID}{point.iFloorIndex}{point.iPointIndex}", CultureInfo.InvariantCulture);
        elementPoint = point;
        _levelEvent = new(row);
        _bLevelEventFired = false;
    }

    /// <summary>Begins the event, unless it runs already.</summary>
    public void FireEvent()
    {
        if (_bLevelEventFired || KZBattleStatus.isInBattle || !_levelEvent.IsValidEvent) return;
        _bLevelEventFired = true;
        KZLevelEventManager.getInstance.CreateEvent(_levelEvent, this);
    }

    /// <summary>Whether its event begins when the player presses the button to act.</summary>
    public bool TakesClick =>
        _bHeroInsideCollider && _levelEvent.eStartType == KZNextEvent.StartType.Click && !_bLevelEventFired && _levelEvent.IsValidEvent;

    /// <summary>The player has pressed the button to act.</summary>
    public void TriggerClick()
    {
        if (TakesClick) FireEvent();
    }

    public void LockHero(bool locked)
    {
        Control.bLevelEventPlaying = locked;
        Logger.LogLine($"KZElement.LockHero {locked}");
    }

    /// <summary>Switches the element off, and frees its point unless another element is there.</summary>
    public void HideElement()
    {
        Object.SetActive(false);
        // The element that replaces this one may be there already.
        elementPoint?.bOccupied = Array.Exists(SceneObject.FindAll<KZElement>(), other => other.elementPoint == elementPoint);
        Logger.LogLine("KZElement.HideElement");
    }

    /// <summary>It never begins its event again.</summary>
    public void DestroyEvent()
    {
        _levelEvent.Destroy();
        Logger.LogLine("KZElement.DestroyEvent");
    }

    /// <summary>It can begin its event again.</summary>
    public void SetFirable()
    {
        _bLevelEventFired = false;
        Logger.LogLine("KZElement.SetFirable");
    }

    public override ClipPlayer? GetEFAnimation() => GetBelow<ClipPlayer>();
    public override KZPrefabNodeBindingComponent? GetEFBindingNode() => GetBelow<KZPrefabNodeBindingComponent>();

    public static bool IsHeroCollider(Collider collider)
    {
        var hero = KZEntityMgr.getInstance.GetHero();
        return hero && hero.CurCollider == collider;
    }

    public static bool IsGroundCollider(Collider collider) => collider.Object.Tag == GroundTag;

    /// <summary>A battle moves the hero about and puts her back, so that she neither comes nor leaves.</summary>
    static bool IsWalkingHero(Collider collider) => !KZBattleStatus.isInBattle && IsHeroCollider(collider);

    void ITriggerEnter.OnTriggerEnter(Collider other)
    {
        if (_bDropping && IsGroundCollider(other))
        {
            _bDropping = false;
            Get<Body>()!.UseGravity = false;
        }
        if (_bHeroInsideCollider || !IsWalkingHero(other)) return;
        _bHeroInsideCollider = true;
        if (_levelEvent.eStartType == KZNextEvent.StartType.Enter) FireEvent();
    }

    void ITriggerLeave.OnTriggerLeave(Collider other)
    {
        if (!_bHeroInsideCollider || !IsWalkingHero(other)) return;
        _bHeroInsideCollider = false;
        if (_levelEvent.eStartType == KZNextEvent.StartType.Exit) FireEvent();
    }

    protected override void OnStart() => Control.onTriggerAction += TriggerClick;

    protected override void OnDestroyed() => Control.onTriggerAction -= TriggerClick;
}
