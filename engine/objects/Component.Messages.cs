namespace Engine;

public abstract partial class Component
{
    /// <inheritdoc cref="SceneObject.Send"/>
    public int Send(string method, object? value = null) => Object.Send(method, value);

    /// <inheritdoc cref="SceneObject.SendUp"/>
    public int SendUp(string method, object? value = null) => Object.SendUp(method, value);
}
