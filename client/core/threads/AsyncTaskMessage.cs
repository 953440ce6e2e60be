namespace Veltra;

/// <summary>A message of the <see cref="SystemMessageQueue"/>.</summary>
public interface IInternalMessage
{
    int GetMessageId();
}

/// <summary>A task whose work is done, and the phase that it asked for.</summary>
public sealed record AsyncTaskMessage(AsyncState State, IAsyncTask AsyncTask) : IInternalMessage
{
    public int GetMessageId() => 100;
}
