using Engine;

namespace KZ;

/// <summary>
/// Brings a figure into the scene "gallery/tools", and draws the button that opens the quality panel. The game itself never draws it.
/// </summary>
public sealed class ToolsGallery : ScriptComponent, IGui
{
    public Transform figurePlace = null!;

    readonly ReporterExtension _extension = new();

    void IGui.OnGui() => _extension._DrawButtons();

    protected override void StartStep()
    {
        _extension.agent = SceneObject.FindFirst<LogViewer>();
        var figure = ResourcesLoad.LoadInstantiate("BundleResources/Character/Wren.prefab");
        if (figure) figure.Transform.SetParent(figurePlace, keepWorld: false);
    }
}
