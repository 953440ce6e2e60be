using Engine;

namespace KZ;

/// <summary>Draws the button that opens the quality panel in the scene "gallery/tools". The game itself never draws it.</summary>
public sealed class ToolsGallery : ScriptComponent, IGui
{
    readonly ReporterExtension _extension = new();

    void IGui.OnGui() => _extension._DrawButtons();

    protected override void StartStep() => _extension.agent = SceneObject.FindFirst<LogViewer>();
}
