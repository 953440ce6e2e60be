namespace Services;

/// <summary>What an activity is to be started for.</summary>
sealed class Intent(string? action, AndroidUri? data)
{
    internal const string View = "android.intent.action.VIEW";

    public Intent() : this(null, null) { }

    public Intent(string? action) : this(action, null) { }

    public static string ACTION_VIEW => View;

    internal string? Action { get; private set; } = action;
    internal AndroidUri? Data { get; private set; } = data;
    internal string? Package { get; private set; }

    public Intent setAction(string? action)
    {
        Action = action;
        return this;
    }

    public Intent setData(AndroidUri? data)
    {
        Data = data;
        return this;
    }

    public Intent setPackage(string? package)
    {
        Package = package;
        return this;
    }
}
