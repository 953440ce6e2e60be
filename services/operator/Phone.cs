using System.Collections.Concurrent;
using Engine;

namespace Services;

/// <summary>
/// The Java side of the phone on which the game believes it runs: both SDKs, the activity, what opens a store page and what tells the
/// memory.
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
        Game.Ended += phone.SwitchOff;
        return phone;
    }

    void SwitchOff()
    {
        Game.Ended -= SwitchOff;
        Link.Dispose();
    }
}
