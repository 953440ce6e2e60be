/*
 * Measures frames of a game while a video player runs a long movie. The constructor writes the
 * file before it calls Play, and a step of no time follows outside the measure.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Packer;
using SkiaSharp;

namespace Bench.engine.video;

public sealed class PlayingMeasures : MeasuredGame
{
    readonly VideoPlayer _player = new SceneObject().Add<VideoPlayer>();

    public PlayingMeasures()
    {
        using var bitmap = new SKBitmap(16, 16);
        var picture = bitmap.Encode(SKEncodedImageFormat.Jpeg, 80).ToArray();
        _player.Url = Path.Combine(Application.CachePath, "long.avi");
        // One small picture, encoded once and repeated 50,000 times.
        File.WriteAllBytes(_player.Url, AviWriter.Write(16, 16, 10, [.. Enumerable.Repeat(picture, 50_000)], []));
        _player.Play();
        Game.Step(0);
    }

    [Measure("100 frames with a movie playing", TargetBytes = 0)]
    public void Frames()
    {
        for (var i = 0; i < 100; i++) Game.Step(1 / 30f);
        // Frames after the end of the movie would measure an idle player, so the run fails
        // instead.
        if (!_player.IsPlaying) throw new InvalidOperationException("the movie is too short");
    }
}
