namespace Services;

/// <summary>How a request to the operator service has ended. <see cref="AskAgain"/> means that it is still pending.</summary>
enum Outcome { Ok, Failed, Cancelled, Unknown, AskAgain }
