using System;
using System.Linq;
using Engine;
using KZ;
using Tests.engine.sound;
using Xunit;

namespace Tests.client.render;

/// <summary>Base of the tests that listen to a run of <see cref="SoundContent"/> with its tables and sound packages.</summary>
public abstract class SoundGame : IClassFixture<SoundContent>, IDisposable
{
    private protected readonly ScriptGame Scripts;
    readonly Recording _recording;

    protected SoundGame(SoundContent content)
    {
        Scripts = new(content.Package);
        _recording = new();
        KZAssetManager.getInstance.Init();
        new SceneObject("Tables").Add<StaticDataManager>();
        WwiseSoundFilePackageMgr.ReloadFilePackages();
        WwiseHelper.InitVolumeRtpcName("Music", "Sound");
    }

    protected TestGame Game => Scripts.Game;

    /// <summary>Lets 0.2 seconds pass and returns the volume of each tone in the second half, in percent of its file's.</summary>
    protected int[] Listen(params int[] pitches)
    {
        Game.Step(2, 0.1f);
        var end = _recording.Seconds;
        return [.. pitches.Select(pitch => (int)Math.Round(200 * _recording.Loudness(pitch, end - 0.1, end)))];
    }

    public void Dispose() => Scripts.Dispose();
}
