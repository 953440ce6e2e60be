using System;
using System.Reflection;
using Engine;
using KZ;

namespace Tests;

/// <summary>Base of the tests that draw a small picture and can load the sample's assets.</summary>
public abstract class RenderedGame : IDisposable
{
    protected RenderedGame(int width, int height)
    {
        var package = new SamplePackage().File;
        Game = new(o => o with { Package = package, Scene = "", Display = Display.OffScreen, Width = width, Height = height });
        TestTables.Start();
        AppHelper.InitHelper(new SceneObject("Launcher"));
    }

    protected TestGame Game { get; }

    /// <summary>Sets a member that only templates can set.</summary>
    protected static void Author(Component component, string field, object value) =>
        component.GetType().GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(component, value);

    public void Dispose() => Game.Dispose();
}
