using Engine;

namespace KZ;

/// <summary>Brings the log viewer into a scene that has none.</summary>
public sealed class LoadingReporter : ScriptComponent
{
    protected override void CreateStep()
    {
        var reporter = ResourcesLoad.LoadInstantiate("BundleResources/Reporter/LoadingReporter");
        if (reporter) reporter.Name = "Reporter";
    }
}
