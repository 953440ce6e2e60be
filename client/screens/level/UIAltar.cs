using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// An altar with slots for stones. The player fills them from the bag, by tapping stones or dragging them, and looks for a combination
/// that has an effect.
/// </summary>
public sealed class UIAltar : UIBaseView
{
    /// <summary>A list of <see cref="UIAltarSlotCell"/>.</summary>
    public UIBaseList slotList = null!;

    /// <summary>A list of <see cref="UIAltarPlugCell"/>.</summary>
    public UIBaseList plugList = null!;

    /// <summary>A list of <see cref="UIAltarCombCell"/>.</summary>
    public UIBaseList combList = null!;

    public SceneObject combPanel = null!;

    /// <summary>Switched on when the stones form a combination.</summary>
    public SceneObject? answerLight;

    public Label titleText = null!, descText = null!;

    readonly List<SDSlotComb> _slotCombList = [];
    SDAltar? _altar;

    /// <summary>The id of the stone in each slot; null or empty for none.</summary>
    string?[]? _slotArray;

    Action? _onCloseDelegate;
    Action<SDSlotComb>? _onCombFinishDelegate;

    /// <summary>True once the altar was closed or a combination was found: from then on no stone can be moved.</summary>
    bool _isDecided;

    static UIAltar() => Game.Ended += static () => plugArray = [];

    /// <summary>The ids of the stones that fit the altar shown last. Combinations name them by their index.</summary>
    public static string[] plugArray { get; private set; } = [];

    /// <summary>Null for an index outside the array.</summary>
    public static string? GetPropIdByIndex(int index) => plugArray.ElementAtOrDefault(index);

    public void Set(SDAltar? altar, Action? closeCallback, Action<SDSlotComb>? combFinishCallback)
    {
        _altar = altar;
        _onCloseDelegate = closeCallback;
        _onCombFinishDelegate = combFinishCallback;
        UpdateView();
    }

    /// <summary>Sent by the stones: puts one into the first empty slot.</summary>
    [Message]
    public void SelectPlug(object? value)
    {
        if (_isDecided || _slotArray is null || value is not string propId) return;
        int slot = Array.FindIndex(_slotArray, string.IsNullOrEmpty);
        if (slot >= 0) TryFill(slot, propId);
        CheckFinish();
    }

    /// <summary>Sent by a slot: puts the dropped stone into it, and its old stone back into the bag.</summary>
    [Message]
    public void DropPlug(object? value)
    {
        if (_isDecided || value is not KZSlotDropInfo(var propId, var slot) || _slotArray?[slot] == propId || !TryFill(slot, propId)) return;
        CheckFinish();
        if (Utils.IsSoundOn() && SDSound.GetElement("Altar_Stone") is { } sound) WwiseHelper.Play(sound.EventName, Object, null);
    }

    /// <summary>Called by the template's button. The stones go back into the bag.</summary>
    [Message]
    public void OnClickCloseAltar()
    {
        if (_isDecided) return;
        _isDecided = true;
        foreach (string? propId in _slotArray ?? []) Return(propId);
        EngineUtils.DestroyGameObject(Object);
        _onCloseDelegate?.Invoke();
    }

    /// <summary>Called by the template's toggle.</summary>
    [Message] public void OnClickDesc(bool open) => combPanel.SetActive(open);

    protected override void UpdateView()
    {
        base.UpdateView();
        if (_altar is null) return;
        titleText.Text = _altar.Name;
        descText.Text = _altar.Intro;
        _slotArray ??= new string?[_altar.SlotNum];
        slotList.datas = [.. _slotArray];
        plugArray = ConvertHelper.AToStrArray(_altar.PlugID);
        plugList.datas = [.. plugArray];
        if (_slotCombList.Count > 0) return;
        for (int key = _altar.BeginCombSN; key <= _altar.EndCombID; key++) AddComb(key);
        combList.datas = [.. _slotCombList];
    }

    /// <summary>Skips a row whose combination can't be read.</summary>
    void AddComb(int key)
    {
        if (SDSlotComb.GetElement(key).OrLog(key) is not { } row) return;
        if (TryReadSum(row, out _)) _slotCombList.Add(row);
        else Logger.LogErr($"SDSlotComb {key}: Comb is '{row.Comb}'; it may only have the digits 0 and 1");
    }

    /// <summary>False when the bag has no such stone.</summary>
    bool TryFill(int slot, string propId)
    {
        int id = ConvertHelper.AToI(propId);
        if (KZLocalData.bagItem.GetBagItemById(id) is not { iCount: > 0 }) return false;
        Return(_slotArray![slot]);
        _slotArray[slot] = propId;
        KZLocalData.bagItem.RemoveFromBag(id, 1);
        InvalidView();
        return true;
    }

    static void Return(string? propId)
    {
        if (!string.IsNullOrEmpty(propId)) KZLocalData.bagItem.AddPropToBag(ConvertHelper.AToI(propId), 1);
    }

    /// <summary>Once all slots are full, looks for a row with their combination. Without one, the player can go on changing them.</summary>
    void CheckFinish()
    {
        if (_slotArray!.Any(string.IsNullOrEmpty)) return;
        int[] plugs = [.. _slotArray!.Select(static propId => Array.IndexOf(plugArray, propId))];
        // Rows can only name the first two stones, because their combinations are binary numbers.
        if (plugs.Any(static plug => plug > 1)) return;

        int sum = plugs.Aggregate(0, static (sum, plug) => sum * 2 + Math.Max(plug, 0));
        if (_slotCombList.Find(row => TryReadSum(row, out int wanted) && wanted == sum) is not { } found) return;
        _isDecided = true;
        KZLocalData.altarComb.UnlockComb(sum);
        if (answerLight) answerLight.SetActive(true);
        _onCombFinishDelegate?.Invoke(found);
    }

    static bool TryReadSum(SDSlotComb row, out int sum) =>
        int.TryParse(row.Comb, NumberStyles.AllowBinarySpecifier, CultureInfo.InvariantCulture, out sum);
}
