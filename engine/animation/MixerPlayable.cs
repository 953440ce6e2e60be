using System;

namespace Engine;

/// <summary>Mixes other playables by weight. A disconnected input keeps its weight for the next playable connected to it.</summary>
public sealed class MixerPlayable : Playable
{
    (Playable? Source, float Weight)[] _inputs;

    internal MixerPlayable(PlayableGraph graph, int inputs, bool normalized) : base(graph)
    {
        _inputs = new (Playable?, float)[inputs];
        Normalized = normalized;
    }

    /// <summary>Whether weights that add up to more than 1 are scaled down to a sum of 1.</summary>
    public bool Normalized { get; set; }

    public int InputCount => _inputs.Length;

    /// <summary>Null for an empty input.</summary>
    public Playable? GetInput(int input) => _inputs[input].Source;

    public float GetWeight(int input) => _inputs[input].Weight;
    public void SetWeight(int input, float weight) => _inputs[input].Weight = weight > 0 ? weight : 0;

    /// <summary>Adds an input and returns its index.</summary>
    public int Add(Playable source, float weight = 0)
    {
        var input = _inputs.Length;
        Array.Resize(ref _inputs, input + 1);
        Connect(input, source);
        SetWeight(input, weight);
        return input;
    }

    /// <summary>Connects a playable to an input, replacing what was connected there.</summary>
    public void Connect(int input, Playable source)
    {
        if (!source.IsValid || source.Graph != Graph)
            throw new ArgumentException($"{Graph.Name}: what is connected must be a living part of the same graph", nameof(source));
        for (var mixer = this; mixer is not null; mixer = mixer.Mixer)
            if (mixer == source) throw new ArgumentException($"{Graph.Name}: a mixture can't be part of itself", nameof(source));
        Disconnect(input);
        source.Mixer?.Disconnect(source);
        _inputs[input].Source = source;
        source.Mixer = this;
    }

    public void Disconnect(int input)
    {
        if (_inputs[input].Source is { } source) source.Mixer = null;
        _inputs[input].Source = null;
    }

    internal void Disconnect(Playable source) => Disconnect(Array.FindIndex(_inputs, i => i.Source == source));

    private protected override void Move(double by, SceneObject? listener)
    {
        Head.Move(by);
        foreach (var (source, weight) in _inputs) source?.Advance(by, weight > 0 ? listener : null);
    }

    internal override void Show(Pose pose, float weight)
    {
        var sum = 0f;
        foreach (var input in _inputs)
            if (input.Source is not null) sum += input.Weight;
        if (Normalized && sum > 1) weight /= sum;
        foreach (var input in _inputs)
            if (input.Weight > 0) input.Source?.Show(pose, input.Weight * weight);
    }
}
