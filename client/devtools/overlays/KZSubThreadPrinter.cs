using System.Threading;
using Engine;

namespace KZ;

/// <summary>Can log from another thread, to try out the log. Nothing starts that.</summary>
public sealed class KZSubThreadPrinter : ScriptComponent
{
    const int Interval = 20_000;

    /// <summary>Never returns: for a worker thread only.</summary>
    public static void BackendLog()
    {
        while (true)
        {
            Log.Line("BackendLog");
            Thread.Sleep(Interval);
        }
    }
}
