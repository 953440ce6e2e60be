using System.Collections;
using Engine;
using Engine.Pointers;
using Engine.UI;

/// <summary>Brings the layout of its object up to date when that is enabled, and shortly after it has changed its size.</summary>
public sealed class ContentSizeFitterDelay : UIComponent
{
    /// <summary>How long it waits after a change, in times of that frame's length.</summary>
    public int delay = 1;

    protected override void EnableStep() => Rebuild();

    protected override void ResizedStep() => Run(RebuildLater());

    IEnumerator RebuildLater()
    {
        yield return new Seconds(Time.Delta * delay);
        if (Enabled) Rebuild();
    }

    void Rebuild()
    {
        LayoutRebuild.Now(RectTransform);
        foreach (var fitter in GetAllBelow<ContentFitter>()) LayoutRebuild.Now(fitter.RectTransform);
    }
}
