using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Rendering;

namespace EmojiUI;

/// <summary>Tells how much memory the texts with inline pictures take. Only for debugging: nothing opens its overlay.</summary>
static class EmojiTools
{
    sealed class Overlay : ScriptComponent, IGui
    {
        public void OnGui()
        {
            Gui.Color = Color.Red;
            Gui.Label(DumpDebugInfo());
        }
    }

    static readonly string[] s_units = ["B", "KB", "MB", "GB", "TB", "PB"];

    static List<EngineObject> s_objects = [];
    static SceneObject? s_overlay;

    static EmojiTools() => Game.Ended += static () =>
    {
        s_objects = [];
        s_overlay = null;
    };

    public static void AddEngineMemory(EngineObject o) => s_objects.Add(o);

    public static void RemoveEngineMemory(EngineObject o) => s_objects.Remove(o);

    /// <summary>Would mark a section for a profiler, of which there is none.</summary>
    public static void BeginSample(string key) { }
    public static void EndSample(string key) { }

    public static string Getsize(double bytes)
    {
        var unit = 0;
        for (; bytes >= 1024 && unit < s_units.Length - 1; unit++) bytes /= 1024;
        return $"{bytes:0.##} {s_units[unit]}";
    }

    public static string DumpDebugInfo()
    {
        long size = 0;
        foreach (var o in s_objects) size += SizeOf(o);
        return $"Managed: {Getsize(GC.GetTotalMemory(false))}, texts with pictures: {Getsize(size)}";
    }

    public static void StartDumpGUI()
    {
        if (!s_overlay) s_overlay = new SceneObject("EmojiTools").Add<Overlay>().Object;
    }

    public static void EndDumpGUI() => SceneObject.Destroy(s_overlay);

    /// <summary>The vertices of a text, or the textures of a manager's atlases.</summary>
    static long SizeOf(EngineObject o) => o switch
    {
        InlineText text => text.Generator.Vertices.Length * Unsafe.SizeOf<UIVertex>(),
        InlineManager manager => manager.TextureBytes,
        _ => 0,
    };
}
