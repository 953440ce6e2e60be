namespace Services;

/// <summary>What the operator service answers to any request.</summary>
sealed record OperatorAnswer(Outcome Outcome, string Message = "", string UserId = "", string Token = "");

enum Outcome { Ok, Failed, Cancelled, Unknown, AskAgain }

sealed record LoginRequest(string DeviceId);

sealed record PackageRequest(string Name);
