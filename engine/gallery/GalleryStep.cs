namespace Engine;

/// <summary>
/// Something that a <see cref="Gallery"/> shows in two settings, with what their pictures must have in common and where they must
/// differ. Its object stays inactive: copies of it are shown.
/// </summary>
public sealed class GalleryStep : Component
{
    public string title = "";
    public GalleryChange[] changes = [];

    /// <summary>What is called on the components when the step has been shown for a frame.</summary>
    public GalleryCall[] calls = [];

    /// <summary>Sky, fog and light while it is shown.</summary>
    public RenderSettings scenery = new();

    /// <summary>The number of frames to run before the picture is checked.</summary>
    public int frames = 2;

    public GalleryColor[] colors = [];

    /// <summary>Parts of the picture, from 0 to 1, which the two settings show differently.</summary>
    public Rect[] different = [];

    /// <summary>Parts which they show the same.</summary>
    public Rect[] same = [];
}
