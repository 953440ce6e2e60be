using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// Shows how busy the server is whose name the label on this object shows: by the colour of the first image on or below this object,
/// and by the text beside that.
/// </summary>
public sealed class UIServerStatusHelper : ScriptComponent
{
    /// <summary>For each <see cref="ServerConfig.loginStatus"/>: recommended, smooth, busy.</summary>
    public string[] StatusName = ["<color=#83D859>推荐</color>", "<color=#CFF2A7>流畅</color>", "<color=#FF0000>火热</color>"];

    public Color[] StatusImageColor = [Color.White, new(1, 0.77f, 0.77f), new(1, 0, 0)];

    Label? uiServerName, uiStatusName;
    Image? uiStatusImage;
    ServerConfig? serverConfig;

    [Message]
    public void OnChangeServer()
    {
        if (!uiServerName || uiServerName.Text is not { Length: > 0 } name) return;
        serverConfig = ServerListInstance.GetServerByServerName(name);
        SetServerStatus();
    }

    /// <summary>A status that has no text or colour leaves what is shown.</summary>
    public void SetServerStatus()
    {
        if (serverConfig is not { loginStatus: >= 0 and var status }) return;
        if (uiStatusName && status < StatusName.Length) uiStatusName.Text = StatusName[status];
        if (uiStatusImage && status < StatusImageColor.Length) uiStatusImage.Color = StatusImageColor[status];
    }

    protected override void CreateStep()
    {
        uiServerName = Get<Label>();
        uiStatusImage = GetBelow<Image>();
        var parent = uiStatusImage ? uiStatusImage.Transform.Parent : null;
        if (parent) uiStatusName = parent.Get<Label>();
    }

    protected override void StartStep() => OnChangeServer();
}
