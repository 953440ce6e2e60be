using System;
using Engine;
using Engine.UI;
using Scripting;

namespace KZ;

// The bag of items. Its view is written in Lua; the HUD opens and closes it, and handles items that are used on no character.
public sealed partial class UIBattleHUD
{
    /// <summary>The path of the template below BundleResources/UI, and the name of the module.</summary>
    const string BagView = "Bag/UIBattleBag";

    /// <summary>On the button that opens the bag. Its clips are named in <see cref="SDUIAnimElement"/>.</summary>
    public ClipPlayer _bagButtonAni = null!;

    /// <summary>The background, on which the player taps or drops an item to use it on no character.</summary>
    public Button? _envButton;
    public UILuaDrop? _envDrop;

    LuaTable? _uiBattleBagLuaTable;
    ClipPlayer? _bagAni;
    bool _bagIsClosing;

    [Message]
    public void OnClickBag()
    {
        if (!CheckValidOP() || !_pCurTurn || !_pCurTurn.isLeftSide) return;
        if (!bagPanel.Active) OpenBag();
        else if (!_bagAni) CloseBag();
        else
        {
            if (!_bagIsClosing) PlayClip(_bagAni, "BATTLE_BAG_CLOSE");
            _bagIsClosing = true;
            PlayClip(_bagButtonAni, "BATTLE_BAG_LOCK_CLOSE");
        }
    }

    static void PlayClip(ClipPlayer player, string key)
    {
        if (SDUIAnimElement.GetElement(key).OrLog(key) is { } row) player.Play(row.AnimName);
    }

    /// <summary>Hides the bag's button when the scripts have no bag or its view fails to load.</summary>
    void InitBag()
    {
        var template = ResourcesLoad.LoadObject($"BundleResources/UI/{BagView}", typeof(SceneObject)) as SceneObject;
        if (template) TryLoadBag(template);
        bagPanel.SetActive(false);
        _bagButtonAni.Object.SetActive(_uiBattleBagLuaTable != null);
    }

    void TryLoadBag(SceneObject template)
    {
        try
        {
            var shown = EngineUtils.AddChild(bagPanel, template);
            _bagAni = shown.GetBelow<ClipPlayer>(inactive: true);
            _uiBattleBagLuaTable = ScriptView.New(BagView, shown);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, BagView);
        }
    }

    void StartBag()
    {
        CallBag("OnInit");
        if (_envButton) _envButton.Clicked.Add(OnClickEnvironment);
        if (_envDrop) _envDrop.onDrop = OnDropItem;
    }

    void OpenBag()
    {
        PlayClip(_bagButtonAni, "BATTLE_BAG_LOCK_OPEN");
        ShowBag(true);
        CallBag("OnShow");
        ClearSkillState();
    }

    void CloseBag()
    {
        _bagIsClosing = false;
        CallBag("OnHide");
        ShowBag(false);
        Battle.OnCancelSelectItem();
    }

    void ShowBag(bool isShown)
    {
        bagPanel.SetActive(isShown);
        skillPanel.SetActive(!isShown);
        propertyPanel.SetActive(!isShown);
    }

    /// <summary>Calls a function of the bag's script, if there is one of that name.</summary>
    void CallBag(string function)
    {
        if (_uiBattleBagLuaTable == null) return;
        try
        {
            using var called = _uiBattleBagLuaTable[function] as LuaFunction;
            called.SafeCall(_uiBattleBagLuaTable);
        }
        catch (LuaException fault)
        {
            Log.Exception(fault, $"{BagView}: {function}");
        }
    }

    /// <summary>Closes the bag when its closing clip has ended, or when the hero's turn is over.</summary>
    void UpdateBagPanelClosing()
    {
        if (!bagPanel.Active) return;
        var isTurn = Battle.curRound?.curPlayer == _pCurTurn && !Battle.IsBattleOver;
        if (!isTurn || (_bagIsClosing && !(_bagAni && _bagAni.IsPlaying))) CloseBag();
    }

    void OnClickEnvironment()
    {
        var item = Battle.selectLuaItem;
        if (item != null) OnDropItem(null, item);
        else if (bagPanel.Active) OnClickBag();
    }

    void OnDropItem(SceneObject? dropped, object? item)
    {
        if (item is not LuaTable table || !Battle.IsTakingItem(null)) return;
        using var use = table["CSUseItemToEnv"] as LuaFunction;
        if (use == null) return;
        use.Call(table);
        Battle.ProcessUseItemTrigger(table, null);
    }
}
