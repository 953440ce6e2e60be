namespace KZ;

/// <summary>A command for the next tick of the <see cref="UIManager"/>. Making one queues it.</summary>
public sealed class UICmd
{
    internal const int Open = 1, Close = 2;

    public bool isMsg;
    public int opCode = Open;
    public UITypes t;
    public UIParameter? p;

    public UICmd() => UIManager.getInstance.AddCmd(this);

    /// <summary>The very screen to close. Without it the oldest one of the id goes.</summary>
    internal IUIBase? Screen { get; init; }

    public void Clear() => p = null;
}
