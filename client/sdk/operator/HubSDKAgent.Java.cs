using System.Collections.Generic;
using Engine;
using static AndroidBridge;

public sealed partial class HubSDKAgent
{
    internal const string ProxyClass = "com.kelm.vesperlib.VesperHubSDK";

    JavaClass? _SDKProxy;

    JavaClass? SDKProxy => _SDKProxy ??= FindClass(ProxyClass);

    /// <inheritdoc cref="Activity"/>
    public static JavaObject? GetAndroidJavaObject() => Activity;

    /// <inheritdoc cref="CreateMap"/>
    public static JavaObject CreateJavaMapFromDictainary(IDictionary<string, string?>? parameters) => CreateMap(parameters);

    void Call(string method, params object?[] args) => AndroidCallStatic(SDKProxy, method, args);

    T? Ask<T>(string method, params object?[] args) => AndroidCallStatic<T>(SDKProxy, method, args);
}
