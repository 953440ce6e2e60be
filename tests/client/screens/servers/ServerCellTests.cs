using System;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.client.screens.servers;

public sealed class ServerCellTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The name on a row, and what the row then has: the server, the text of its status, and red, green, blue and alpha of its dot. Before,
    /// the texts were "old", and the dot half transparent.
    /// </summary>
    [Theory]
    [InlineData("Harbour", 0, "Harbour <color=#83D859>推荐</color> 1 1 1 1")]
    [InlineData("Marsh", 1, "Marsh <color=#CFF2A7>流畅</color> 1 0.77 0.77 1")]
    [InlineData("Shrine", 2, "Shrine <color=#FF0000>火热</color> 1 0 0 1")]
    [InlineData("Full", 3, "Full old 1 1 1 0.5")]
    [InlineData("Closed", -1, "Closed old 1 1 1 0.5")]
    [InlineData("", 0, "old old 1 1 1 0.5")]
    [InlineData("Nowhere", null, "none old 1 1 1 0.5")]
    public void A_row_shows_the_server_that_it_names(string name, int? status, string shown)
    {
        if (status is { } known) ServerListInstance._AddServer(name, "127.0.0.1", 1, 2, known, 0, 0);
        var row = new SceneObject("Row");
        row.SetActive(false);
        row.Add<Label>().Text = name;
        var cell = row.Add<UILuaCell>();
        cell.data = new ServerConfig { serverName = "old" };
        row.Add<UIServerCellHelper>();
        row.Add<UIServerStatusHelper>();
        var label = new SceneObject("Status").Add<Label>();
        var dot = new SceneObject("Dot").Add<Image>();
        label.Transform.SetParent(row.Transform, false);
        dot.Transform.SetParent(label.Transform, false);
        label.Text = "old";
        dot.Color = new(1, 1, 1, 0.5f);
        row.SetActive(true);
        _game.Step();

        var server = cell.data is ServerConfig config ? config.serverName : "none";
        Assert.Equal(shown, $"{server} {label.Text} {dot.Color.r} {dot.Color.g} {dot.Color.b} {dot.Color.a}");
    }
}
