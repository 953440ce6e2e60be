/*
 * Reports what the script host costs in its first start, in a restart and in binding through
 * LuaBinder. Take starts a game on an empty temporary folder and times the first ReStart once,
 * then the median of several more; an earlier ReStart would use up the first. Binding is timed on
 * new states, while the growth of Overload.CompiledCount shows whether it compiled anything.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using Engine;
using Scripting;
using Veltra.Framework;
using Veltra.Framework.Lua;

namespace Bench.script;

/// <summary>What it takes to get the scripts running, without any of the game's own.</summary>
public static class HostReport
{
    const int Tries = 21;

    [Report("the start of the script host")]
    public static IEnumerable<string> Take()
    {
        var folder = Directory.CreateTempSubdirectory("bench-").FullName;
        Game.Start(new() { DataFolder = folder });
        try
        {
            Log.Enabled = false;
            VeltraFramework.Start();
            LuaScriptMgr.externalLoader = (string name, out bool found) =>
                (found = name == "RequireList.lua") ? [.. "function LuaGameAppStart() end function LuaGameAppDispose() end"u8] : null;
            var first = Milliseconds(LuaScriptMgr.Instance.ReStart);
            var restart = Median(() => Milliseconds(LuaScriptMgr.Instance.ReStart));
            var before = Overload.CompiledCount;
            var bind = Median(Bind);
            var compiled = Overload.CompiledCount - before;
            return
            [
                $"{"first start of the machine",-60} {first,7:0.0} ms",
                $"{"restart of the machine",-60} {restart,7:0.0} ms {"",10} {restart / first,6:0.00} x"
                    + $"  target {"1 x",-14} {Line.Verdict(restart <= first)}",
                $"{"binding the list",-60} {bind,7:0.0} ms {$"{compiled} compiled",19}"
                    + $"  target {"0 compiled",-14} {Line.Verdict(compiled == 0)}",
            ];
        }
        finally
        {
            // The game ends before the folder that holds its data is deleted.
            Game.End();
            Directory.Delete(folder, true);
        }
    }

    /// <summary>
    /// Takes a new state for each try, but keeps making and disposing of it outside the timed part.
    /// </summary>
    static double Bind()
    {
        using var lua = new LuaState();
        return Milliseconds(() => LuaBinder.Bind(lua));
    }

    /// <summary>
    /// With 21 tries, index 21 / 2 = 10 of the sorted times is the middle one, with ten before it
    /// and ten after.
    /// </summary>
    static double Median(Func<double> take) => Enumerable.Range(0, Tries).Select(_ => take()).Order().ElementAt(Tries / 2);

    static double Milliseconds(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
