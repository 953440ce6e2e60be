namespace Services;

/// <summary>What the operator service answers to any request.</summary>
sealed record OperatorAnswer(Outcome Outcome, string Message = "", string UserId = "", string Token = "");
