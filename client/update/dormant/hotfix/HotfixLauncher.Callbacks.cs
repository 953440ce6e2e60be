using System;

namespace Veltra.Framework;

public partial class HotfixLauncher
{
    /// <summary>Shows the progress of a hot fix as that of the launcher's current step.</summary>
    public class ConfigCallback(HotfixLauncher launcher) : IHotfixCallback
    {
        readonly HotfixLauncher _HotfixLF = launcher;

        public void OnPrepare() { }

        public void OnProcess(float progress) => (_HotfixLF._HotfixLaunchOperation ??= new()).StepProgress = progress;

        public void OnError(Exception exception) => _HotfixLF.ProcessException(exception);

        public void OnComplate() => OnProcess(1);

        public virtual void OnCancel() { }
    }

    public sealed class AssetBundleCallback(HotfixLauncher launcher) : ConfigCallback(launcher)
    {
        public override void OnCancel() => throw new NotImplementedException();
    }
}
