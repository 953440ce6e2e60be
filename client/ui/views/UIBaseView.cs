using Engine;

namespace KZ;

/// <summary>
/// Base of all views. After <see cref="InvalidView"/> a view redraws once, in whichever of its steps comes next. A new view starts
/// marked.
/// </summary>
public class UIBaseView : ScriptComponent
{
    protected bool bWaitToUpdate = true;

    public void InvalidView() => bWaitToUpdate = true;

    protected override void CreateStep() => OnPreInit();
    protected override void StartStep() => OnInit();
    protected override void FixedStep() => RedrawIfMarked();
    protected override void FrameStep() => RedrawIfMarked();
    protected override void LateStep() => RedrawIfMarked();

    /// <summary>Called inside the call that first activates the view's object.</summary>
    protected virtual void OnPreInit() { }

    /// <summary>Called before the view's first step.</summary>
    protected virtual void OnInit() { }

    /// <summary>Draws the view. A call of <see cref="InvalidView"/> from in here is ignored.</summary>
    protected virtual void UpdateView() => bWaitToUpdate = false;

    void RedrawIfMarked()
    {
        if (!bWaitToUpdate) return;
        bWaitToUpdate = false;
        try { UpdateView(); }
        finally { bWaitToUpdate = false; }
    }
}
