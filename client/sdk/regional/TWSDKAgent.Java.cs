/*
 * Finds the Java proxy class on first use, keeps it, and passes the agent's requests to its static
 * methods by name.
 */
using System.Collections.Generic;
using Engine;
using static AndroidBridge;

public sealed partial class TWSDKAgent
{
    internal const string ProxyClass = "com.kelm.vesperlib_tw.VesperTWSDK";

    JavaClass? _SDKProxy;

    /// <summary>
    /// A failed search isn't kept: while the field is null, the next use searches again.
    /// </summary>
    JavaClass? SDKProxy => _SDKProxy ??= FindClass(ProxyClass);

    /// <inheritdoc cref="CreateMap"/>
    public static JavaObject CreateJavaMapFromDictainary(IDictionary<string, string?>? parameters) => CreateMap(parameters);

    void Call(string method, params object?[] args) => AndroidCallStatic(SDKProxy, method, args);

    T? Ask<T>(string method) => AndroidCallStatic<T>(SDKProxy, method);

    void SetCallback() => Call("SetCallback", new TWSDKCallbackStruct());
}
