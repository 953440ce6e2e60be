namespace Engine;

/// <summary>Shows a playable on an animator.</summary>
public sealed class PlayableOutput
{
    /// <summary>The value of <see cref="Animations.Round"/> when it was last evaluated manually.</summary>
    int _evaluated = -1;

    internal PlayableOutput(PlayableGraph graph, string name, Animator animator)
    {
        Graph = graph;
        Name = name;
        Animator = animator;
    }

    public PlayableGraph Graph { get; }
    public string Name { get; }
    public Animator Animator { get; }

    public Playable? Source
    {
        get;
        set
        {
            field = value;
            if (!Graph.ByHand) Animator.StartCount++;
        }
    }

    /// <summary>Whether it contributes to its animator's pose.</summary>
    internal bool Counts => Source is { IsValid: true } && (Graph.ByHand ? _evaluated == Animations.Round : Graph.IsPlaying);

    internal void MarkEvaluated() => _evaluated = Animations.Round;
}
