/*
 * Renders the sounds of a table one after the other and pipes each as raw 16-bit samples into an
 * oggenc process, which writes the file. The paths are relative to the folder of this source file,
 * not to the working directory. Each sound is made only when its row is reached, so the order of
 * rows is also the order in which shared random numbers are drawn.
 */
using System;
using System.Diagnostics;
using System.IO;
using System.Runtime.CompilerServices;
using Sounding;

// dotnet run --project sample/soundbanks: makes the sounds again after a change here. Needs oggenc (Debian: vorbis-tools).
// All sounds draw from one sequence of noise: add new ones at the end, and the files before them stay as they are.
(string File, Func<Take> Make, bool IsMono, double Quality)[] sounds =
[
    ("Init/click.ogg", Effects.Click, true, 1),
    ("Init/back.ogg", Effects.Back, true, 1),
    ("Lake/shore.ogg", Music.Shore, false, 1),
    ("Lake/water.ogg", Effects.Water, true, -1),
    ("Lake/battle.ogg", Music.Battle, false, 1),
    ("Lake/steps.ogg", Effects.Steps, true, 0),
    ("Lake/thunder.ogg", Effects.Thunder, true, 0),
    ("Lake/stone.ogg", Effects.Stone, true, 0),
    ("Lake/hit.ogg", Effects.Hit, true, 0),
    ("Init/deny.ogg", Effects.Deny, true, 1),
    ("Lake/title.ogg", Music.Title, false, 2),
    ("Lake/victory.ogg", Music.Victory, false, 2),
    ("Lake/defeat.ogg", Music.Defeat, false, 2),
    ("Lake/crit.ogg", Effects.Crit, true, 2),
    ("Lake/swing.ogg", Effects.Swing, true, 2),
    ("Lake/bow.ogg", Effects.Bow, true, 2),
    ("Lake/bolt.ogg", Effects.Bolt, true, 2),
    ("Lake/flare.ogg", Effects.Flare, true, 2),
    ("Lake/heal.ogg", Effects.Heal, true, 2),
    ("Lake/shield.ogg", Effects.Shield, true, 2),
    ("Lake/bell.ogg", Effects.HandBell, true, 2),
    ("Lake/poison.ogg", Effects.Poison, true, 2),
    ("Lake/summon.ogg", Effects.Summon, true, 2),
    ("Lake/death.ogg", Effects.Death, true, 2),
    ("Lake/coins.ogg", Effects.Coins, true, 2),
    ("Lake/pickup.ogg", Effects.Pickup, true, 2),
];
foreach (var (file, make, isMono, quality) in sounds) Write(Path.Combine(Here(), file), make(), isMono, quality);

// The serial number is a random one otherwise, and every run would change every file.
static void Write(string file, Take take, bool isMono, double quality)
{
    // Raw samples carry no header, so rate and channel count must match what the loop below
    // writes.
    string[] input = ["--raw", $"--raw-rate={Take.Rate}", $"--raw-chan={(isMono ? 1 : 2)}"];
    var start = new ProcessStartInfo("oggenc", ["--quiet", .. input, $"--quality={quality}", "--serial=1", $"--output={file}", "-"])
    {
        RedirectStandardInput = true,
    };
    using var encoder = Process.Start(start)!;
    // Leaving this block closes the encoder's input, which tells it that the sound is over.
    // Without that, WaitForExit would wait forever.
    using (var samples = new BinaryWriter(encoder.StandardInput.BaseStream))
    {
        for (var i = 0; i < take.Left.Length; i++)
        {
            // The mean, not the sum, keeps two sides within -1 to 1 in that range. Stereo is
            // interleaved, left first.
            if (isMono) samples.Write(Round((take.Left[i] + take.Right[i]) / 2));
            else
            {
                samples.Write(Round(take.Left[i]));
                samples.Write(Round(take.Right[i]));
            }
        }
    }
    // The file is complete only after this, and its size is read next.
    encoder.WaitForExit();
    Console.WriteLine($"{file}: {take.Left.Length / (double)Take.Rate:0.0} s, {new FileInfo(file).Length / 1000} kB");
}

// Clamped first, as a louder sample wouldn't fit a short: 1.2 becomes 32767, and -1 becomes
// -32767.
static short Round(float sample) => (short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue);

// Call it without an argument: the compiler then fills in the path of this source file.
static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
