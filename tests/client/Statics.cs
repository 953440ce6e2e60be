using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Engine;
using Xunit;

namespace Tests;

/// <summary>
/// Checks that the client's statics forget a run. The run is played in a separate process, so nothing that other tests have left
/// behind has an effect, and the statics are compared with those of a process that has played nothing.
/// </summary>
static class Statics
{
    static Dictionary<string, string[]>? s_first;

    /// <param name="play">Starts a game, plays and ends it. A static method or a static lambda: it runs in another process.</param>
    public static void AssertForgottenAfter(SamplePackage sample, Action<SamplePackage> play)
    {
        var first = s_first ??= DescribeAfter(sample, static _ => { });
        var faults = new List<string>();
        foreach (var (name, lines) in DescribeAfter(sample, play))
        {
            var held = Array.Find(lines, line => line.Contains(StaticValues.Forbidden));
            if (held is not null) faults.Add(name + held);
            else if (!lines.SequenceEqual(first[name])) faults.Add(name + Difference(lines, first[name]));
        }
        Assert.True(faults.Count == 0, $"Reset these on Game.Ended, or mark them [Lasting]:\n{string.Join('\n', faults)}");
    }

    /// <summary>The other process: plays the method with that token, then writes what the statics hold into the file.</summary>
    public static int Play(int methodToken, string package, string file)
    {
        var method = typeof(Statics).Module.ResolveMethod(methodToken)!;
        var target = method.IsStatic ? null : RuntimeHelpers.GetUninitializedObject(method.DeclaringType!);
        method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, [new SamplePackage(package)], null);
        Assert.False(Game.Running, "The game has to be ended before its statics are checked");
        File.WriteAllText(file, JsonSerializer.Serialize(StaticValues.Describe(typeof(KZ.Logger).Assembly)));
        return 0;
    }

    static Dictionary<string, string[]> DescribeAfter(SamplePackage sample, Action<SamplePackage> play)
    {
        var captured = play.Target?.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) ?? [];
        Assert.True(captured.Length == 0, "What is played in another process can't use the variables of this one");

        using var folder = new TemporaryFolder();
        var file = folder["statics.json"];
        string[] arguments = [typeof(Program).Assembly.Location, "statics", $"{play.Method.MetadataToken}", sample.File, file];
        using var child = Process.Start(new ProcessStartInfo("dotnet", arguments)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        child.BeginOutputReadLine();
        var errors = child.StandardError.ReadToEnd();
        child.WaitForExit();
        Assert.True(child.ExitCode == 0, errors);
        return JsonSerializer.Deserialize<Dictionary<string, string[]>>(File.ReadAllText(file))!;
    }

    static string Difference(string[] now, string[] first)
    {
        var same = now.AsSpan().CommonPrefixLength(first);
        return $"{now.ElementAtOrDefault(same)}   (at first{first.ElementAtOrDefault(same)})";
    }
}
