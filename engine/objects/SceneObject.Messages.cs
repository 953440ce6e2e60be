namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// Calls the marked method or setter of that name on every component that has one. Returns how many were called; 0 is no error.
    /// </summary>
    public int Send(string method, object? value = null)
    {
        RequireAlive();
        return Messages.Send(this, method, value);
    }

    /// <summary>Like <see cref="Send"/>, on this object and all its ancestors.</summary>
    public int SendUp(string method, object? value = null)
    {
        RequireAlive();
        var reached = 0;
        for (var t = TransformField; t is not null && t.State == Life.Alive; t = t.ParentField)
            reached += Messages.Send(t.Owner, method, value);
        return reached;
    }
}
