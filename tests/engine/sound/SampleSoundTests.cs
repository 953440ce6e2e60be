/*
 * Plays the events of the sample package one after another and checks the mixer's peak during and
 * after each. The bank files are also read directly, to learn which events they hold.
 */
using System.IO;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.engine.sound;

public class SampleSoundTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    [Fact]
    public void EveryEventOfTheSampleIsHeard()
    {
        using var game = new TestGame(o => o with { Package = sample.File, Scene = "" });
        Assert.Equal(SoundResult.Success, SoundEngine.LoadPackage("Lake.pck", out _));
        var global = SceneObject.Find(Settings.Get("sound.object"));
        foreach (var path in Directory.EnumerateFiles(SamplePackage.Source + "/soundbanks", "*.bank", SearchOption.AllDirectories))
        {
            Assert.Equal(SoundResult.Success, SoundEngine.LoadBank(Path.GetFileNameWithoutExtension(path)));
            var bank = BankFile.Read(File.ReadAllBytes(path), (line, reason) => Assert.Fail($"{path}:{line}: {reason}"))!;
            // Events without a play action only steer other sounds and would be silent here.
            foreach (var (name, actions) in bank.Events.Where(e => e.Value.Any(a => a.Play is not null)))
            {
                Assert.NotEqual(0u, SoundEngine.Post(name.Text, global));
                game.Step(seconds: 0.5f);
                // Both channels must sound, and a peak below 1 means that nothing is clipped.
                Assert.True(Mixer.Peak is { Left: > 0.05f and < 1, Right: > 0.05f and < 1 }, $"{name}: {Mixer.Peak}");
                SoundEngine.Act(name.Text, SoundAction.Stop, global);
                // Two steps let the stopped sound die away, so that the next event starts from
                // silence.
                game.Step(2);
                Assert.Equal((0f, 0f), Mixer.Peak);
            }
        }
        Assert.Empty(game.Log);
    }
}
