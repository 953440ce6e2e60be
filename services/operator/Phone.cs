using System.Collections.Concurrent;
using Engine;

namespace Services;

/// <summary>
/// The Java side of the phone on which the game believes it runs: both SDKs, the activity, what opens a store page, what tells the
/// memory and what handles a crash.
/// </summary>
public sealed class Phone
{
    Phone(string operatorAddress)
    {
        Link = new(operatorAddress);
        Hub = new(Link, Calls);
    }

    /// <summary>All that the game has asked of the SDKs, in its order.</summary>
    public ConcurrentQueue<SdkCall> Calls { get; } = [];

    /// <summary>The pages that the game has had opened in a store app.</summary>
    public ConcurrentQueue<(string? Store, string Address)> StorePages { get; } = [];

    /// <summary>The messages of the exceptions that have ended the game.</summary>
    public ConcurrentQueue<string> Crashes { get; } = [];

    internal OperatorLink Link { get; }
    internal HubSdk Hub { get; }

    /// <summary>Gives the run that has just started its phone, until it ends.</summary>
    /// <param name="operatorAddress">Such as <see cref="LocalServices.Address"/>. It is trusted as every other server is.</param>
    public static Phone Install(string operatorAddress)
    {
        var phone = new Phone(operatorAddress);
        JavaRuntime.Register(RegionalSdk.ClassName, new RegionalSdk(phone.Link, phone.Calls));
        JavaRuntime.Register(HubSdk.ClassName, phone.Hub);
        JavaRuntime.Register(JavaRuntime.PlayerClass, new { currentActivity = new Activity(phone) });
        JavaRuntime.Register("android.content.Intent", typeof(Intent));
        JavaRuntime.Register("android.net.Uri", typeof(AndroidUri));
        JavaRuntime.Register("android.os.Process", typeof(AndroidProcess));
        JavaRuntime.Register("android.os.Looper", new GameThread(phone));
        JavaRuntime.Register("java.lang.Exception", typeof(ThrownException));
        Game.Ended += phone.SwitchOff;
        return phone;
    }

    void SwitchOff()
    {
        Game.Ended -= SwitchOff;
        Link.Dispose();
    }
}
