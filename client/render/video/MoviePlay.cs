using Engine;

namespace KZ;

/// <summary>Plays one movie when it starts, and destroys an object at the movie's end.</summary>
public sealed class MoviePlay : VideoPlayerHelper
{
    public SceneObject? movieObj;
    public string moviePath = "";
    public bool isBundleMode = true;

    protected override void StartStep()
    {
        if (isBundleMode) moviePath = WithoutExtensions(moviePath);
        Play(moviePath, () => SceneObject.Destroy(movieObj), isBundleMode);
    }
}
