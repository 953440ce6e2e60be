/*
 * Runs 1,000 game steps over a script with empty frame callbacks and 100 endless coroutines. The
 * constructor serves that script as RequireList.lua, the only name its loader finds, and sets the
 * loader before ReStart needs it.
 */
using Engine;
using Veltra.Framework;
using Veltra.Framework.Lua;

namespace Bench.script;

public sealed class FrameMeasures : MeasuredGame
{
    public FrameMeasures()
    {
        Log.Enabled = false;
        VeltraFramework.Start();
        LuaScriptMgr.externalLoader = (string name, out bool found) => (found = name == "RequireList.lua") ? [.. Script] : null;
        LuaScriptMgr.Instance.ReStart();
    }

    /// <summary>
    /// The 50 coroutines with an even i yield a random number from 0 to below 1, and the 50 with an
    /// odd i yield nil.
    /// </summary>
    static System.ReadOnlySpan<byte> Script => """
        local function nothing() end
        Veltra.Framework.Lua.LuaUpdater.Init(nothing, nothing)
        Frame.Add(nothing)
        Frame.AddLate(nothing)
        for i = 1, 100 do
          Routine.Start(function()
            while true do coroutine.yield(i % 2 == 0 and math.random() or nil) end
          end)
        end
        """u8;

    [Measure("script: 1,000 frames with pumps and 100 waiting coroutines", TargetBytes = 0)]
    public void Frames()
    {
        for (var i = 0; i < 1000; i++) Game.Step(1f / 30);
    }
}
