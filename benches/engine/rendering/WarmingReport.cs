using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using Engine;
using Packer;

namespace Bench.engine.rendering;

/// <summary>
/// Times the first frame of a figure that is copied into a running game. A driver that caches shaders on the disk shows the full
/// stall only at the first start on a machine.
/// </summary>
public static class WarmingReport
{
    const float Frame = 1f / 30;
    const double Target = 33;

    [Report("warming")]
    public static IEnumerable<string> Compare()
    {
        var folder = Directory.CreateTempSubdirectory("bench-").FullName;
        var package = Path.Combine(folder, "sample.pkg");
        Pack.Run(new PackOptions(WriteSource(Path.Combine(folder, "source")), package));
        var options = new GameOptions { DataFolder = folder, Package = package, Display = Display.OffScreen };
        // The first run pays for the JIT compiler.
        Measure(options, true);
        var cold = Measure(options, false);
        var warm = Measure(options, true);
        Directory.Delete(folder, true);
        yield return $"{"first frame of a copied figure",-60} {cold.FirstFrame,7:0.0} ms";
        yield return $"{"warming its template",-60} {warm.Warming,7:0.0} ms";
        yield return $"{"first frame of a copied figure, warmed",-60} {warm.FirstFrame,7:0.0} ms"
            + $"  target {Target} ms {Line.Verdict(warm.FirstFrame < Target)}";
    }

    /// <summary>Content with the sample's hero and no scene, so that nothing else has used its shader.</summary>
    static string WriteSource(string source)
    {
        var settings = Directory.CreateDirectory(Path.Combine(source, "settings")).FullName;
        var models = Directory.CreateDirectory(Path.Combine(source, "art", "Resources")).FullName;
        File.WriteAllText(Path.Combine(settings, "game.txt"), "");
        File.Copy(Path.Combine(SampleFolder.Path, "art", "models", "Resources", "Wren.glb"), Path.Combine(models, "Wren.glb"));
        return source;
    }

    /// <summary>Each run opens a new device, so all shaders are compiled again.</summary>
    static (double Warming, double FirstFrame) Measure(GameOptions options, bool warmed)
    {
        Game.Start(options);
        new SceneObject().Add<Camera>().Transform.LocalPosition = new(0, 1, -4);
        var template = Resources.Load<SceneObject>("Wren")!;
        for (var i = 0; i < 3; i++) Game.Step(Frame);
        var warming = Milliseconds(() => Warming.Prepare(warmed ? template : null));
        var firstFrame = Milliseconds(() =>
        {
            SceneObject.Copy(template);
            Game.Step(Frame);
        });
        Game.End();
        return (warming, firstFrame);
    }

    static double Milliseconds(Action work)
    {
        Device.GL.Finish();
        var start = Stopwatch.GetTimestamp();
        work();
        Device.GL.Finish();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
