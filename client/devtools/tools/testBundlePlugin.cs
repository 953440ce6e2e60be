/*
 * Reads the version once, in its start step, and keeps nothing.
 */
using Engine;

namespace KZ;

/// <summary>Logs the bundle version.</summary>
public sealed class testBundlePlugin : ScriptComponent
{
    protected override void StartStep() => Log.Line($"BundleVersion: {BundleVersionBindings.BundleVersion}");
}
