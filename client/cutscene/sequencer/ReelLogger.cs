using Engine;
using Veltra.Framework;

namespace Reel;

/// <summary>Logs with the path of the object that a line is about.</summary>
static class ReelLogger
{
    public static void LogWarning(string text, Component context) => Log.Warning($"{text} ({PathOf(context)})");

    public static void LogError(string text, Component context) => Log.Error($"{text} ({PathOf(context)})");

    /// <summary>The names from the scene's root down to the component's object, then its class.</summary>
    public static string PathOf(Component component) =>
        component ? $"{GOUtil.GetAllPath(component.Object)}: {component.GetType().Name}" : EngineObject.LastNameOf(component);
}
