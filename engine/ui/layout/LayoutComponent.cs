using System.Collections.Generic;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>Base of the components that decide on a layout: whatever is changed on them marks it.</summary>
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

    /// <summary>What is laid out above does without it from now on.</summary>
    protected override void DisableStep() => LayoutRebuild.Mark(RectTransform);
}
