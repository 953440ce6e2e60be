using Engine;

namespace Veltra.Framework;

/// <summary>Base of settings that are kept as assets.</summary>
public abstract class Setting : DataAsset;
