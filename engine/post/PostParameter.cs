namespace Engine;

/// <summary>One value of a <see cref="PostSetting"/>.</summary>
public abstract class PostParameter
{
    /// <summary>While false, the value is ignored.</summary>
    public bool overrides;

    internal abstract void Take(PostParameter from);
}

public sealed class PostParameter<T> : PostParameter where T : struct
{
    public T value;

    public PostParameter() { }

    public PostParameter(T value) => this.value = value;

    internal override void Take(PostParameter from) => value = ((PostParameter<T>)from).value;
}
