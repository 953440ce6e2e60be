using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>The map of a chapter, on which the player picks the next node.</summary>
public sealed class UIChapterMap : UIBaseView
{
    /// <summary>Call it in the frame that creates the view.</summary>
    public void Set(KZGameChapter chapter, Action<KZGameChapterNode?> onClickNode) => throw new NotImplementedException();
}
