using System.Collections.Concurrent;
using System.Threading.Tasks;

namespace Services;

/// <summary>Switches from the moment when they are set until others replace them.</summary>
sealed class SwitchesInForce(Switches are)
{
    readonly ConcurrentDictionary<string, long> _asked = [];

    public Switches Are => are;
    public TaskCompletionSource Replaced { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>True for the first <paramref name="times"/> calls with this fault.</summary>
    public bool Strikes(string fault, int times) => _asked.AddOrUpdate(fault, 1, static (_, asked) => asked + 1) <= times;
}
