/*
 * Times 10,000 frames, about 333 seconds of game time, while music loops.
 */
using Engine;

namespace Bench.engine.sound;

public sealed class MusicMeasures : MeasuredGame
{
    public MusicMeasures() => Mixer.Play(SoundFile.Read(SampleSounds.Music).Play(loop: true));

    [Measure("10,000 frames with music playing", TargetBytes = 0)]
    public void Frames()
    {
        for (var i = 0; i < 10_000; i++) Game.Step(1 / 30f);
    }
}
