namespace Engine;

/// <summary>Mixes two clips on the animator beside it.</summary>
public sealed class ClipMix : ScriptComponent
{
    public AnimationClip? first, second;

    /// <summary>From the first clip, at 0, to the second, at 1.</summary>
    public float weight;

    protected override void EnableStep()
    {
        var graph = new PlayableGraph(Name);
        var mixer = graph.AddMixer(normalized: true);
        mixer.Add(graph.AddClip(first!), 1 - weight);
        mixer.Add(graph.AddClip(second!), weight);
        graph.AddOutput("Mix", Object.Get<Animator>()!).Source = mixer;
        graph.Play();
    }
}
