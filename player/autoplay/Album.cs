using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Engine.Scenes;
using KZ;

namespace Player;

/// <summary>Takes a picture of each place, weather and screen when it first stands still, and where it is told to.</summary>
static class Album
{
    /// <summary>In seconds of game time: what has been there for so long stands still.</summary>
    const float Rest = 1;

    static readonly Dictionary<string, float> s_seen = [];
    static readonly HashSet<string> s_taken = [];

    /// <summary>Null without an album.</summary>
    public static string? Folder { get; set; }

    /// <summary>Names a picture that is taken at the end of this frame.</summary>
    public static string? Next { get; set; }

    /// <summary>The views that are in front of the player, by name.</summary>
    public static IEnumerable<string> OpenScreens() =>
        from view in SceneObject.FindAll<UIBaseView>()
        where view is not (UIBaseCell or KZLevelEventBase)
        select view.GetType().Name;

    [FramePart(Phase.FrameEnd, int.MaxValue)]
    static void Look()
    {
        if (Folder is null) return;
        if (Next is not null) Take(Next);
        Next = null;
        if (Time.Frame % 10 != 0) return;
        string[] sight = [.. Sight()];
        foreach (string gone in s_seen.Keys.Except(sight).ToArray()) s_seen.Remove(gone);
        foreach (string thing in sight)
        {
            if (!s_seen.TryAdd(thing, Time.Now) && Time.Now > s_seen[thing] + Rest && Take(thing)) return;
        }
    }

    /// <summary>False when there is a picture of that name.</summary>
    static bool Take(string name)
    {
        if (!s_taken.Add(name)) return false;
        Directory.CreateDirectory(Folder!);
        WholeFile.Write(Path.Combine(Folder!, $"{s_taken.Count:00} {name.Replace('/', ' ')}.png"), Screen.CapturePng());
        return true;
    }

    static IEnumerable<string> Sight()
    {
        foreach (string screen in OpenScreens()) yield return screen;
        string place = SceneManager.ActiveScene.Name;
        var hero = KZEntityMgr.getInstance.GetHero();
        if (hero) place += $" {hero.curFloor}";
        yield return place;
        if (KZBattleStatus.isInBattle) yield return $"battle at {place}";
        if (SceneObject.FindAll<Rain>().Any(static rain => rain.Enabled)) yield return $"rain at {place}";
        if (SceneObject.FindAll<Snow>().Any(static snow => snow.Enabled)) yield return $"snow at {place}";
    }
}
