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
    /// <summary>In seconds of game time: what has been seen for that long is treated as still.</summary>
    const float Rest = 0.6f;

    static readonly Dictionary<string, float> s_seen = [];
    static readonly HashSet<string> s_taken = [];

    /// <summary>Null without an album.</summary>
    public static string? Folder { get; set; }

    /// <summary>The screens that are open, each by its name and that of the part in front, such as a card that has opened in it.</summary>
    public static IEnumerable<string> OpenScreens() => Screens().Select(Describe);

    /// <summary>Draws only what will be a picture: the rest of a journey is then over in a minute.</summary>
    public static bool SkipsFrames { get; set; }

    /// <summary>Names a picture that is taken at the end of the next frame.</summary>
    public static string? Next
    {
        get;
        set
        {
            field = value;
            if (value is not null) Game.Draws = true;
        }
    }

    [FramePart(Phase.FrameEnd, int.MaxValue)]
    static void Look()
    {
        if (Folder is null) return;
        if (Next is not null) Take(Next);
        Next = null;
        string[] sight = [.. Sight()];
        foreach (string gone in s_seen.Keys.Except(sight).ToArray()) s_seen.Remove(gone);
        foreach (string thing in sight) s_seen.TryAdd(thing, Time.Now);

        string? still = Array.Find(sight, static thing => !s_taken.Contains(thing) && Time.Now > s_seen[thing] + Rest);
        if (still is not null && Game.Draws) Take(still);
        Game.Draws = !SkipsFrames || sight.Any(static thing => !s_taken.Contains(thing));
    }

    /// <summary>The outermost views.</summary>
    static IEnumerable<UIBaseView> Screens() =>
        from view in SceneObject.FindAll<UIBaseView>()
        where view is not (KZLevelEventBase or UISpriteText or UIBaseCell or UIBaseList)
        let parent = view.Transform.Parent
        let around = parent ? parent.GetAbove<UIBaseView>() : null
        where !around || around is KZLevelEventBase
        select view;

    static string Describe(UIBaseView screen)
    {
        string name = screen.Name;
        for (int i = screen.Transform.ChildCount - 1; i >= 0; i--)
            if (screen.Transform.GetChild(i).Object.Active) return $"{name} {screen.Transform.GetChild(i).Name}";
        return name;
    }

    /// <summary>Does nothing when there is a picture of that name.</summary>
    static void Take(string name)
    {
        if (!s_taken.Add(name)) return;
        Directory.CreateDirectory(Folder!);
        WholeFile.Write(Path.Combine(Folder!, $"{s_taken.Count:00} {name.Replace('/', ' ')}.png"), Screen.CapturePng());
    }

    static IEnumerable<string> Sight()
    {
        UIBaseView[] screens = [.. Screens()];
        // They make one name together: a card that opens over a screen is a new picture. Notices come and go.
        string open = string.Join(", ", screens.Where(static screen => screen is not (UILevelEffect or UILevelControl)).Select(Describe).Order());
        if (open != "") yield return open;
        if (screens.Any(static screen => screen is not (UILevelEffect or UILevelControl or UIBattleHUD))) yield break;

        if (Array.Exists(screens, static screen => screen is UILevelEffect)) yield return "notice";
        string place = SceneManager.ActiveScene.Name;
        var hero = KZEntityMgr.getInstance.GetHero();
        if (hero) place += $" {hero.curFloor}";
        yield return place;
        if (KZBattleStatus.isInBattle) yield return $"battle at {place}";
        if (BattlePlayer.Actor) yield return $"turn at {place}";
        if (SceneObject.FindAll<Rain>().Any(static rain => rain.Enabled)) yield return $"rain at {place}";
        if (SceneObject.FindAll<Snow>().Any(static snow => snow.Enabled)) yield return $"snow at {place}";
    }
}
