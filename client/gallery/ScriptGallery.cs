using System.Linq;
using Engine;
using Scripting;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>The host's side of the scripts' gallery: three messages for what scripts can't reach by themselves.</summary>
public sealed class ScriptGallery : ScriptComponent
{
    /// <summary>The key of the first row of <see cref="SDDynamicText"/> that says something about lanterns. Those before explain a level.</summary>
    internal const int FirstSaying = 5;

    bool _restarts;

    /// <summary>The restart happens here and not in the message, whose sending script is still running.</summary>
    protected override void FrameStep()
    {
        if (!_restarts) return;
        _restarts = false;
        KZGameBooterMgr.RestartLuaVM();
    }

    [Message] void Restart() => _restarts = true;

    [Message]
    void ReadSayings(LuaTable into)
    {
        var number = 0;
        foreach (var row in SDDynamicText.GetIntEleMap()!.Values.Cast<SDDynamicText>().Where(static row => row.ID >= FirstSaying))
        {
            using var saying = ExtensionLua.CreateLuaTable();
            saying["Text"] = row.DynamicText;
            saying["StayTime"] = row.StayTime;
            into[++number] = saying;
        }
    }

    [Message]
    void ReadFigures(LuaTable into)
    {
        var lua = LuaScriptMgr.Instance.Initialised;
        // Disposed at once, or every call would raise the reference count that it reports.
        using (into)
        {
            into["Objects"] = lua.ObjectCount;
            into["References"] = lua.ReferenceCount;
        }
    }
}
