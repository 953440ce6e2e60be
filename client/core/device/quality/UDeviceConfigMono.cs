using Engine;

namespace UDA;

/// <summary>The same lists as a <see cref="UDeviceConfigAsset"/> has, on an object.</summary>
public sealed class UDeviceConfigMono : ScriptComponent
{
    public UDeviceConfig?[] androidConfigs = [null], iosConfigs = [null];
    public UDeviceConfigAsset? publicAsset;
}
