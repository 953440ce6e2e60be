namespace Services;

/// <summary>
/// How a request to the operator service has ended. With the last one it has not: the service tells that it is still there.
/// </summary>
enum Outcome { Ok, Failed, Cancelled, Unknown, AskAgain }
