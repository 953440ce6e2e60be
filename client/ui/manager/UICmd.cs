namespace KZ;

/// <summary>A command for the next tick of the <see cref="UIManager"/>. The constructor queues it.</summary>
public sealed class UICmd
{
    internal const int Open = 1, Close = 2;

    public bool isMsg;
    public int opCode = Open;
    public UITypes t;
    public UIParameter? p;

    public UICmd() => UIManager.getInstance.AddCmd(this);

    /// <summary>The screen to close; when null, the oldest open screen of the type is closed.</summary>
    internal IUIBase? Screen { get; init; }

    public void Clear() => p = null;
}
