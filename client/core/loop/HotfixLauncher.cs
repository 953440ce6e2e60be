using System;
using System.Collections;

namespace Veltra.Framework;

/// <summary>
/// The start-up step of the hot fix. It only asks whether to update and fetches nothing, and <see cref="VeltraFramework"/> skips it.
/// </summary>
public partial class HotfixLauncher : Launcher<IHotfixLaunchOperator>, IHotfixLauncher
{
    HotfixLaunchOperation? _HotfixLaunchOperation;

    public virtual NetType ConfigNetType { get; set; } = NetType.HTTP;
    public virtual string? ConfigLocalPath { get; set; }
    public virtual string? ConfigRemoteURI { get; set; }
    public virtual NetType AssetNetType { get; set; } = NetType.HTTP;
    public virtual string? AssetRemoteURI { get; set; }
    public virtual Action<WaitForYesOrNo, int>? OnNeedUpdate { private get; set; }

    protected override IHotfixLaunchOperator CreateAsyncOperation() => _HotfixLaunchOperation = new();

    protected override IEnumerator OnExecute()
    {
        // Without a listener for the start, the operation hasn't been created yet.
        var operation = _HotfixLaunchOperation ??= new();
        operation.Step = HotfixStep.Checking;
        if (OnNeedUpdate is not null)
        {
            var answer = new WaitForYesOrNo();
            OnNeedUpdate(answer, 100);
            yield return answer;
            if (!answer.IsYes)
            {
                IsComplete = false;
                yield break;
            }
        }
        operation.Step = HotfixStep.Updating;
        operation.IsDone = true;
        operation.Progress = 1;
    }

    /// <summary>Each step is half of the progress.</summary>
    public sealed class HotfixLaunchOperation : AsyncOperator, IHotfixLaunchOperator
    {
        HotfixStep m_Step;
        float m_StepProgress;

        public HotfixStep Step
        {
            get => m_Step;
            set
            {
                if (value == m_Step) return;
                m_Step = value;
                StepProgress = 0;
            }
        }

        public float StepProgress
        {
            get => m_StepProgress;
            set
            {
                m_StepProgress = value;
                Progress = value * 0.5f + (int)m_Step * 0.5f;
            }
        }
    }
}
