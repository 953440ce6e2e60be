using System.Collections.Generic;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>Base of the components that decide on a layout. Changing one of their settings marks the layout for a rebuild.</summary>
public abstract class LayoutComponent : UIComponent
{
    protected void Change<T>(ref T member, T value)
    {
        RequireAlive();
        if (EqualityComparer<T>.Default.Equals(member, value)) return;
        member = value;
        MarkLayout();
    }

    protected void MarkLayout()
    {
        if (IsOn) LayoutRebuild.Mark(RectTransform);
    }

    protected override void EnableStep() => LayoutRebuild.Mark(RectTransform);

    /// <summary>The groups above have to be laid out again without this component.</summary>
    protected override void DisableStep() => LayoutRebuild.MarkSplit(RectTransform);
}
