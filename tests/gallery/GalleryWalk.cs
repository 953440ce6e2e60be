/*
 * Plays every gallery scene in its constructor and keeps the faults of each step under scene and
 * step name, so that the test cases merely look them up. For each step it captures a picture in
 * setting A and one in setting B, then Compare checks them against the probes that the step
 * carries. Log lines written meanwhile count as faults too. The scenes to walk come from the same
 * list as the test cases.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace Tests.gallery;

/// <summary>
/// Walks once through all galleries of the sample and finds what their pictures should not show. With GALLERY_PICTURES in the
/// environment the pictures are written to that folder.
/// </summary>
public sealed class GalleryWalk
{
    /// <summary>
    /// Compare and Changed turn relative places into pixel indexes with this size, so the game must
    /// be opened with it as well.
    /// </summary>
    const int Width = 1280, Height = 720;

    static readonly string? s_folder = Environment.GetEnvironmentVariable("GALLERY_PICTURES");

    readonly Dictionary<(string, string), List<string>> _faults = [];

    public GalleryWalk()
    {
        if (s_folder is not null) Directory.CreateDirectory(s_folder);
        var sample = new SamplePackage();
        foreach (var scene in GalleryTests.Steps.Select(row => (string)row[0]).Distinct()) Walk(sample, scene);
    }

    /// <summary>
    /// Throws KeyNotFoundException for a step that the walk didn't meet, so a test case can't pass
    /// without its pictures.
    /// </summary>
    public IReadOnlyList<string> FaultsOf(string scene, string step) => _faults[(scene, step)];

    void Walk(SamplePackage sample, string scene)
    {
        using var game = new TestGame(o => o with
        {
            Package = sample.File,
            Scene = "gallery/" + scene,
            Display = Display.OffScreen,
            Width = Width,
            Height = Height,
        });
        game.Step();
        var steps = SceneObject.FindFirst<Gallery>()!.Steps;
        for (var i = 0; i < steps.Count; i++)
        {
            var step = steps[i];
            // The gallery opens on its first step, so the first round presses no real key; later
            // rounds move on with Right. Space then switches to the second setting. The order
            // counts: each press starts from the state that the one before has left.
            var a = Show(i == 0 ? KeyCode.None : KeyCode.Right, "a");
            var b = Show(KeyCode.Space, "b");
            // The spread runs the lazy Compare here. Clearing the log afterwards assigns each line
            // to the step during which it was written; the first step also gets the lines from the
            // start of the scene. Two steps of one name in a scene would make Add throw.
            _faults.Add((scene, step.Name), [.. game.Log.Select(line => line.Text), .. Compare(step, a, b)]);
            game.Log.Clear();

            Color32[] Show(KeyCode key, string setting)
            {
                Input.Push(new(InputKind.KeyDown) { Key = key });
                Input.Push(new(InputKind.KeyUp) { Key = key });
                game.Step(step.frames);
                if (s_folder is not null)
                    File.WriteAllBytes(Path.Combine(s_folder, $"{scene}-{i:00}-{step.Name}-{setting}.png"), Screen.CapturePng());
                return Screen.Capture();
            }
        }
    }

    static IEnumerable<string> Compare(GalleryStep step, Color32[] a, Color32[] b)
    {
        // A step without probes would pass whatever it shows, so that is itself a fault.
        if (step.colors.Length + step.different.Length + step.same.Length == 0) yield return "asks nothing of its pictures";
        foreach (var point in step.colors)
            foreach (var (setting, pixels, expected) in ((string, Color32[], Color)[])[("A", a, point.a), ("B", b, point.b)])
            {
                // Pixels are stored row by row: the place (0.5, 0.25) is column 640 of row 180,
                // index 180 * 1280 + 640 = 231040. Coordinates must stay below 1, as x = 1 would
                // fall into the next row.
                Color found = pixels[(int)(point.at.y * Height) * Width + (int)(point.at.x * Width)];
                // An expected colour with alpha 0 means that this setting isn't checked at the
                // point.
                if (expected.a > 0 && Distance(found, expected) > 0.08f)
                    yield return $"{setting} at {point.at}: expected {Name(expected)}, found {Name(found)}";
            }
        foreach (var place in step.different)
            if (Changed(place, a, b, 0.03f) is < 0.1f and var share) yield return $"{place}: {share:P0} differ";
        // Not one pixel may differ by more than 0.005. That lets a rounding difference of 1/255,
        // about 0.004, through, but not 2/255.
        foreach (var place in step.same)
            if (Changed(place, a, b, 0.005f) is > 0 and var share) yield return $"{place}: {share:P2} differ";
    }

    /// <summary>The share of the pixels that differ by more than the given distance.</summary>
    static float Changed(Rect place, Color32[] a, Color32[] b, float distance)
    {
        int changed = 0, all = 0;
        for (var y = (int)(place.y * Height); y < (int)(place.YMax * Height); y++)
            for (var x = (int)(place.x * Width); x < (int)(place.XMax * Width); x++, all++)
                if (Distance(a[y * Width + x], b[y * Width + x]) > distance) changed++;
        return (float)changed / all;
    }

    static string Name(Color32 c) => $"#{c.r:X2}{c.g:X2}{c.b:X2}";

    /// <summary>
    /// The largest difference among red, green and blue; alpha is left out.
    /// </summary>
    static float Distance(Color a, Color b) => MathF.Max(MathF.Abs(a.r - b.r), MathF.Max(MathF.Abs(a.g - b.g), MathF.Abs(a.b - b.b)));
}
