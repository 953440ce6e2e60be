namespace Services;

/// <summary>A step of a client's hot update, as the operator hears of it.</summary>
public sealed record UpdateEvent(string Type, string? State, string? Url = "", string? ErrorCode = "", string? ErrorMessage = "");
