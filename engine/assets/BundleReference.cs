using System;

namespace Engine;

/// <summary>
/// Names an asset of any bundle. The type is the asset's own class, not that of the member that refers to it, because
/// placeholders are created from it. A component class stands for that component on a template's root.
/// </summary>
public sealed record BundleReference(string Bundle, string Path, Type Type);
