using System;
using Engine;

namespace GameUI;

/// <summary>A cell of a <see cref="UIFlowTable"/>.</summary>
public class UIFlowCell : ScriptComponent
{
    /// <summary>Set by the table; receives the row that was tapped.</summary>
    public Action<int>? onSelectCell;

    /// <summary>The row that the cell shows.</summary>
    public int Index { get; set; }

    protected virtual void OnAwake() { }

    /// <summary>For a button in the cell's template.</summary>
    [Message] public virtual void OnClick() => onSelectCell?.Invoke(Index);

    public virtual void SetHighlight(bool isShow) { }

    protected override void CreateStep() => OnAwake();
}
