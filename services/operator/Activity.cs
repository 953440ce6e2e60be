using System;
using Engine;

namespace Services;

/// <summary>The game's activity on the phone.</summary>
sealed class Activity(Phone phone)
{
    public PackageManager getPackageManager() => new(phone.Link);

    public ActivityManager getSystemService(string name) =>
        name == "activity" ? new() : throw new NotSupportedException($"there is no service {name}");

    public void VerifyPhoneState() => phone.Calls.Enqueue(new(nameof(VerifyPhoneState), []));

    /// <summary>Raises when nothing takes the address, as a phone does.</summary>
    public void startActivity(Intent intent)
    {
        if (intent is not { Action: Intent.View, Data.Text: var address }) throw new NotSupportedException("only an address can be viewed");
        phone.StorePages.Enqueue((intent.Package, address));
        if (!Application.OpenAddress(address)) throw new InvalidOperationException($"no activity was found for {address}");
    }
}
