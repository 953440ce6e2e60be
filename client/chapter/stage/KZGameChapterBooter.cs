using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Lets the scripts play effects in their own levels.</summary>
public static class KZGameChapterBooter
{
    static KZGameChapterTiker? _chapterTiker;

    static KZGameChapterBooter() => Game.Ended += static () => _chapterTiker = null;

    /// <summary>Effects on the screen are put on this canvas from now on.</summary>
    public static void SwitchCanvas(Canvas? canvas) => KZGameEffectMgr.getInstance.m_pCurCanvas = canvas;

    /// <summary>Does nothing while there is a ticker. It is destroyed with the scene.</summary>
    public static void CreateChapterTiker()
    {
        if (!_chapterTiker) _chapterTiker = new SceneObject("_ChapterTiker").Add<KZGameChapterTiker>();
    }

    /// <summary>At once, so that a new one can be created in the same frame.</summary>
    public static void DestroyChapterTiker()
    {
        if (_chapterTiker) SceneObject.DestroyNow(_chapterTiker.Object);
    }

    public static void SetChapterTikerEnable(bool enable)
    {
        if (_chapterTiker) _chapterTiker.Enabled = enable;
    }
}
