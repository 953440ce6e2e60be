using Engine;

namespace KZ;

/// <summary>Plays a movie of the boot bundle, then goes on to the launcher scene; also when the movie is missing or damaged.</summary>
public sealed class DefaultMoviePlay : VideoPlayerHelper
{
    /// <summary>Only its file name is used, without the extension.</summary>
    public string moviePath = "";

    protected override void StartStep()
    {
        var bundle = KZGameBooter.s_BootBundles;
        var clip = bundle ? bundle.LoadAsset<VideoClip>(ClipName(WithoutExtensions(moviePath))) : null;
        PlayClip(clip, moviePath, KZGameBooter.LoadLauncherScene);
    }
}
