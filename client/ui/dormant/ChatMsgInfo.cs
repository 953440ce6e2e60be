namespace GameUI;

/// <summary>A chat message as its sender wrote it.</summary>
public sealed class ChatMsgInfo
{
    public string? name, characterIconPath, content;
}
