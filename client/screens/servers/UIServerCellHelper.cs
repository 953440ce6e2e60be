using Engine;
using Engine.UI;
using KZ;

/// <summary>Gives a script's cell the server whose name its label shows.</summary>
public sealed class UIServerCellHelper : ScriptComponent
{
    UILuaCell? uiServerCell;
    Label? uiServerName;

    /// <summary>A name that isn't in the list clears the cell; without a name it keeps its server.</summary>
    [Message]
    public void OnChangeServer()
    {
        if (uiServerCell && uiServerName && uiServerName.Text is { Length: > 0 } name)
            uiServerCell.data = ServerListInstance.GetServerByServerName(name);
    }

    protected override void CreateStep()
    {
        uiServerName = Get<Label>();
        uiServerCell = Get<UILuaCell>();
    }

    protected override void StartStep() => OnChangeServer();
}
