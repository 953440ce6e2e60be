using System;
using System.Collections;
using System.Linq;
using System.Reflection;
using Engine;
using Engine.Scenes;
using KZ;
using Veltra.Framework.Lua;

namespace Tests;

/// <summary>
/// Counts what is alive in a run. Counted before and after a battle or a journey, the numbers show what it has left behind.
/// </summary>
/// <param name="Held">The objects of the host that the scripts hold.</param>
/// <param name="References">The script values that the host holds.</param>
sealed record Living(int Entities, int Effects, int Listeners, int Routines, int Objects, int Sounds, int Bundles, int Held, int References)
{
    /// <summary>Counts after a few frames and garbage collections.</summary>
    public static Living Count(TestGame game)
    {
        var scripts = LuaScriptMgr.Instance.luaState!;
        for (int i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            scripts.Eval("collectgarbage()");
            game.Step();
        }
        // Entities whose objects are gone are dropped in their next tick.
        KZEntityMgr.getInstance.TickObjects(0);
        return new(
            Entities: KZEntityMgr.getInstance.Count,
            Effects: KZGameEffectMgr.getInstance.GetLive().Count,
            Listeners: Kept<IDictionary>(typeof(KZSysEventMgr), "_deleDictParams").Values.Cast<Delegate?>()
                .Sum(static chain => chain?.GetInvocationList().Length ?? 0),
            Routines: Kept<ICollection>(typeof(Routines), "s_all").Count,
            // The template of the stand slots outlives a battle, and gets its places between two slots when they are first needed.
            Objects: SceneManager.AllRoots().Where(static root => root.Name != "Scene_Battle_Root")
                .Sum(static root => root.GetAllBelow<Transform>(inactive: true).Length),
            Sounds: Kept<ICollection>(typeof(SoundEngine), "s_playing").Count,
            Bundles: AssetBundle.Loaded.Count(),
            Held: scripts.ObjectCount,
            References: scripts.ReferenceCount);
    }

    /// <summary>The value of a private static field.</summary>
    public static T Kept<T>(Type type, string field) =>
        (T)type.GetField(field, BindingFlags.Static | BindingFlags.NonPublic)!.GetValue(null)!;
}
