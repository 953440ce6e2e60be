namespace Engine;

/// <summary>What a layer of an animator shows. A state without a clip is over from its start.</summary>
public readonly struct LayerState(AnimatorState state, double time)
{
    readonly string? _name = state.name;

    public bool Is(string name) => _name == name;

    public bool Loops { get; } = state.clip && state.clip.Loops;

    /// <summary>1 at the end of the clip; it keeps rising after that.</summary>
    public float NormalizedTime { get; } = state.clip ? state.clip.ShareOf(time) : 1;

    /// <summary>The seconds that the state takes at the speed which its controller gives it.</summary>
    public float Length { get; } = state.clip && state.speed != 0 ? state.clip.Length / System.MathF.Abs(state.speed) : 0;
}
