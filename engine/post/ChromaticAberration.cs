namespace Engine;

/// <summary>Red and blue drift apart towards the edges.</summary>
public sealed class ChromaticAberration : PostSetting
{
    public PostParameter<float> intensity = new();

    internal override bool Shows => enabled.value && intensity.value != 0;

    private protected override PostParameter? At(int number) => number == 0 ? intensity : null;
}
