namespace Engine;

/// <summary>What a <see cref="PostProfile"/> says about one effect.</summary>
public abstract class PostSetting
{
    /// <summary>While false, the whole setting is ignored.</summary>
    public bool active = true;

    /// <summary>Whether the effect is seen.</summary>
    public PostParameter<bool> enabled = new();

    /// <summary>Its parameters by index; null past the last.</summary>
    private protected abstract PostParameter? At(int number);

    /// <summary>Whether it changes any picture.</summary>
    internal abstract bool Shows { get; }

    /// <summary>Copies the overriding values of another setting of its class, or all of its values.</summary>
    internal void Take(PostSetting from, bool all)
    {
        if (all || from.enabled.overrides) enabled.Take(from.enabled);
        for (var i = 0; At(i) is { } mine; i++)
            if (from.At(i) is { } other && (all || other.overrides)) mine.Take(other);
    }
}
