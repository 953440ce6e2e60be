/*
 * Makes the movies and writes them beside this source file or relative to it. For each film it
 * paints the pictures, lets the film add its music to a track, adds the sounds of its lanterns and
 * rockets, and hands both to the AVI writer. The splash movie comes last and makes its own bytes.
 * The target folders must exist already.
 */
using System;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using Filming;
using Packer;
using SkiaSharp;
using Maths = Engine.Maths;

// dotnet run --project sample/art/movies: makes the movies again after a change here.
SKColor[] warm = [new(255, 150, 60), new(255, 176, 84), new(255, 124, 66)];
SKColor[] gaudy = [.. warm, new(255, 104, 120), new(250, 200, 90)];
Film[] films =
[
    // From the night sky down to the lake, where the first lantern arrives.
    new("Intro.avi")
    {
        // 365 lies below the last of the 360 rows, so a horizon there leaves only sky in view.
        Horizon = time => Maths.SmoothStep(365, 150, time / 2.2f),
        Light = time => Math.Min(time / 0.5f, (Film.Seconds - time) / 0.4f),
        Lanterns = [new(150, 0.34f, 2.6f, warm[1]), new(430, 0.5f, 3.2f, warm[2]), new(285, 0.86f, 2.1f, warm[0])],
        Sound = track =>
        {
            track.Water(0.5f);
            Melody(track, 0.35f, 0.29f, 0.8f, 880, 784, 587.3f, 523.3f, 440, 392);
            // Rings just after the nearest lantern lands at 2.1, so the two times belong together.
            track.Bell(2.12f, 587.3f, 0.9f);
        },
    },
    new("Festival.avi")
    {
        Village = true,
        Lanterns = Many(26, 5, -2, 3.5f, gaudy),
        Rockets = [new(170, 100, 0.1f, new(255, 120, 110)), new(330, 122, 0.75f, new(255, 205, 110)), new(80, 84, 1.35f, new(150, 190, 255)), new(250, 112, 1.9f, new(255, 140, 200))],
        Sound = track =>
        {
            // Twelve beats of a quarter second fill the three seconds. The melody's step is half
            // as long, so every second pitch meets a drum.
            for (var beat = 0; beat < 12; beat++) track.Drum(beat * 0.25f, beat % 4 == 0 ? 62 : 96, beat % 2 == 0 ? 0.9f : 0.45f);
            Melody(track, 0, 0.125f, 0.55f, 587.3f, 0, 698.5f, 784, 880, 0, 784, 698.5f, 587.3f, 0, 880, 1046.5f, 1174.7f, 0, 1046.5f, 880, 784, 0, 880, 0, 587.3f);
        },
    },
    new("../../movies/Lanterns.avi")
    {
        Lanterns = Many(14, 11, 0.4f, 5, warm),
        Sound = track =>
        {
            track.Water(0.7f);
            Melody(track, 0.1f, 0.45f, 0.8f, 293.7f, 440, 523.3f, 587.3f, 440, 392);
        },
    },
];
foreach (var film in films)
{
    using var painter = new Painter(film);
    // Sixty pictures, from 0 to 2.95 seconds. ToArray paints them here and now, while the
    // painter's surfaces still exist.
    var pictures = Enumerable.Range(0, (int)(Film.Seconds * Film.PicturesPerSecond)).Select(i => painter.Paint((float)i / Film.PicturesPerSecond)).ToArray();
    var track = new Track(Film.Seconds);
    film.Sound(track);
    // The sounds take their times from the lanterns themselves, so they stay in step with the
    // picture. Depth 0.5 gives 650 and 0.35.
    foreach (var lantern in film.Lanterns) track.Drop(lantern.Lands, 900 - 500 * lantern.Depth, 0.2f + 0.6f * lantern.Depth * lantern.Depth);
    foreach (var rocket in film.Rockets) track.Burst(rocket.Bursts + 0.05f, 0.35f);
    File.WriteAllBytes(Path.Combine(Here(), film.File), AviWriter.Write(Film.Width, Film.Height, Film.PicturesPerSecond, pictures, track.Finish(), 1, Track.Rate));
}
File.WriteAllBytes(Path.Combine(Here(), "boot/Splash.avi"), new Splash().Write());

// A pitch of 0 is a rest.
static void Melody(Track track, float start, float beat, float loudness, params float[] pitches)
{
    // A rest still takes up its beat, since the start of a note depends on its index alone.
    for (var i = 0; i < pitches.Length; i++)
        if (pitches[i] > 0) track.Pluck(start + i * beat, pitches[i], loudness);
}

// Further ones first, since nearer ones hide them.
static Lantern[] Many(int count, int seed, float firstLands, float lastLands, SKColor[] colors)
{
    // A fixed seed, so that another run gives the same lanterns. Each takes its draws in the order
    // place, depth, landing; sorting comes after and does not disturb them.
    var random = new Random(seed);
    // Steps of 0.618 of the width, wrapped around, scatter the lanterns without clumps: i = 3 with
    // a draw of 0.5 gives 2.163, so 0.163 of the width, about 104. A negative landing time means
    // that the lantern is afloat from the start.
    return Enumerable.Range(0, count)
        .Select(i => new Lantern((i + random.NextSingle()) * 0.618f % 1 * Film.Width, 0.12f + 0.8f * random.NextSingle(), firstLands + (lastLands - firstLands) * random.NextSingle(), colors[i % colors.Length]))
        .OrderBy(lantern => lantern.Depth).ToArray();
}

// The compiler fills in the path of the calling source file, so call it without an argument. The
// working directory does not matter, but the source folder must be where it was at build time.
static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
