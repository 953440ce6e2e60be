namespace Services;

/// <summary>A step of a client's hot update, as it is reported to the operator.</summary>
public sealed record UpdateEvent(string Type, string? State, string? Url = "", string? ErrorCode = "", string? ErrorMessage = "");
