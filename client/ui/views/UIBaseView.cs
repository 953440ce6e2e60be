using Engine;

namespace KZ;

/// <summary>Base of all views. It redraws once after it has been marked, in whichever of its steps comes next; a new one is marked.</summary>
public class UIBaseView : ScriptComponent
{
    protected bool bWaitToUpdate = true;

    public void InvalidView() => bWaitToUpdate = true;

    protected override void CreateStep() => OnPreInit();
    protected override void StartStep() => OnInit();
    protected override void FixedStep() => RedrawIfMarked();
    protected override void FrameStep() => RedrawIfMarked();
    protected override void LateStep() => RedrawIfMarked();

    /// <summary>Inside the call that first activates its object.</summary>
    protected virtual void OnPreInit() { }

    /// <summary>Before its first step.</summary>
    protected virtual void OnInit() { }

    /// <summary>Draws the view. A mark that is made meanwhile is dropped.</summary>
    protected virtual void UpdateView() => bWaitToUpdate = false;

    void RedrawIfMarked()
    {
        if (!bWaitToUpdate) return;
        bWaitToUpdate = false;
        try { UpdateView(); }
        finally { bWaitToUpdate = false; }
    }
}
