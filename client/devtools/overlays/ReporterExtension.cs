using System;
using Engine;

namespace KZ;

/// <summary>Lets developers' tools draw beside the log viewer. The viewer's GUI makes one and calls it after drawing itself.</summary>
public sealed class ReporterExtension
{
    const float ButtonSize = 60;

    /// <summary>The log viewer that it belongs to.</summary>
    public LogViewer? agent;

    /// <summary>Reserves a strip of the screen and leaves it empty.</summary>
    public void OnGUIDraw()
    {
        using (Gui.Area(new(0, 80, Screen.Width, 100)))
        {
        }
    }

    /// <summary>A button that opens the quality panel in place of the log viewer. The game never draws it.</summary>
    internal void _DrawButtons()
    {
        using (Gui.Row())
        {
            if (Gui.Button("+_+", ButtonSize, ButtonSize)) OpenPanel();
        }
    }

    void OpenPanel()
    {
        if (UILodSetting.Instance == null) return;
        UILodSetting.Instance.Object.SetActive(true);
        Log.Line("UILODSetting opened");
        if (!agent) return;
        agent.show = false;
        SceneObject.Destroy(agent.Get<LogViewerGui>());
        try
        {
            agent.Object.Send("OnHideReporter");
        }
        catch (Exception e)
        {
            Log.Exception(e, agent.Object.Name);
        }
    }
}
