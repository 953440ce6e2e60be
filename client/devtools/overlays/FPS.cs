using System;
using System.Collections;
using Engine;

namespace KZ;

/// <summary>A small window with the frame rate, which can be dragged. It counts real time, so a slowed or paused game changes nothing.</summary>
public sealed class FPS : ScriptComponent, IGui
{
    const float GoodRate = 30;

    public Rect m_ShowRect = new(0, 0, 90, 40);

    /// <summary>How many seconds one figure covers.</summary>
    public float m_UpdateInterval = 0.3f;

    int _frames;
    float _totalTime;
    internal string _FPSText = "";
    Color _textColor = Color.White;
    GuiStyle? _style;
    readonly Action _content;

    public FPS() => _content = DrawRate;

    void IGui.OnGui()
    {
        Gui.Color = _textColor;
        m_ShowRect = Gui.Window(0, m_ShowRect, _content);
    }

    protected override void StartStep()
    {
        _style = GuiSkin.Label with { FontSize = 20, Color = Color.White, Anchor = TextAnchor.MiddleCenter };
        Run(Count());
    }

    protected override void FrameStep()
    {
        _frames++;
        _totalTime += Time.RealDelta;
    }

    /// <summary>Shows nothing until the first interval is over.</summary>
    IEnumerator Count()
    {
        while (true)
        {
            while (_totalTime <= 0 || _totalTime < m_UpdateInterval) yield return null;
            float rate = _frames / _totalTime;
            _textColor = rate > GoodRate ? Color.Green : Color.White;
            _FPSText = rate.ToString("f1");
            _frames = 0;
            _totalTime = 0;
            yield return null;
        }
    }

    void DrawRate() => Gui.Label(new(0, 0, m_ShowRect.width, m_ShowRect.height), _FPSText, _style);
}
