using System.Linq;
using Engine;
using Scripting;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>The host's side of the scripts' gallery: three messages for what scripts can't reach by themselves.</summary>
public sealed class ScriptGallery : ScriptComponent
{
    bool _restarts;

    /// <summary>Not inside the message: the script that sent it is still running.</summary>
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
        foreach (var row in SDDynamicText.GetIntEleMap()!.Values.Cast<SDDynamicText>())
        {
            using var saying = ExtensionLua.CreateLuaTable();
            (saying["Text"], saying["StayTime"]) = (row.DynamicText, row.StayTime);
            into[++number] = saying;
        }
    }

    [Message]
    void ReadFigures(LuaTable into)
    {
        var lua = LuaScriptMgr.Instance.Initialised;
        // Released at once, or asking for the figures would raise them.
        using (into) (into["Objects"], into["References"]) = (lua.ObjectCount, lua.ReferenceCount);
    }
}
