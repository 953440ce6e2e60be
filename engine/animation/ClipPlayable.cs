/*
 * Adds one clip's values, at the time its playhead has reached, to the pose it is shown in.
 */
namespace Engine;

/// <summary>Plays a clip in a <see cref="PlayableGraph"/>.</summary>
public sealed class ClipPlayable : Playable
{
    Pose? _pose;
    PosedClip? _posed;

    internal ClipPlayable(PlayableGraph graph, AnimationClip? clip) : base(graph) => Clip = clip;

    public AnimationClip? Clip { get; }

    private protected override void Move(double by, SceneObject? listener) => Head.Move(by, Clip, listener);

    internal override void Show(Pose pose, float weight)
    {
        if (!Clip) return;
        // The lookup result holds only for the pose that made it, so another pose needs a new one.
        if (_pose != pose)
        {
            _posed = pose.Find(Clip);
            _pose = pose;
        }
        // A looping clip of 1 second is read at 0.5 when the head is at 2.5.
        pose.Add(_posed!, Clip.Within(Head.Time, Clip.Wrap), weight);
    }
}
