using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A level event's question with two to four answers.</summary>
public sealed class UIChoice : UIBaseView
{
    static readonly Color s_unusable = new(0.48f, 0.51f, 0.67f);

    /// <summary>The texts of the answers, each on its button.</summary>
    public Label[] choiceTextArray = [];

    List<SDLevelChoice> _choiceList = [];
    Action<SDLevelChoice>? _selectDelegate;

    /// <summary>The callback gets the chosen row, once.</summary>
    public void Set(List<SDLevelChoice> choiceList, Action<SDLevelChoice>? selectCallback)
    {
        _choiceList = choiceList;
        _selectDelegate = selectCallback;
        UpdateView();
    }

    [Message]
    public void OnClickChoice(int index)
    {
        if (index < 0 || index >= _choiceList.Count) return;
        var select = _selectDelegate;
        _selectDelegate = null;
        select?.Invoke(_choiceList[index]);
    }

    /// <summary>An answer whose condition fails can't be chosen. When all fail, all can: the event would never end.</summary>
    protected override void UpdateView()
    {
        base.UpdateView();
        var usable = _choiceList.ConvertAll(static row => KZLevelCondition.Check(row.ConditionID, row.ConditionPara));
        bool anyUsable = usable.Contains(true);
        for (var i = 0; i < _choiceList.Count && i < choiceTextArray.Length; i++)
        {
            choiceTextArray[i].Text = _choiceList[i].ChoiceTitle;
            if (usable[i] || !anyUsable) continue;
            choiceTextArray[i].Color = s_unusable;
            var button = choiceTextArray[i].GetAbove<Button>();
            if (button) button.Interactable = false;
        }
    }
}
