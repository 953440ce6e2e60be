using System;
using System.Collections;
using Engine;

namespace KZ;

/// <summary>Keeps the clocks of <see cref="AppHelper"/> going and hosts its routines.</summary>
public sealed class AppHelperProxy : ScriptComponent
{
    const int Hour = 3600;

    float _updateDelta;
    int _preHourPoint;

    public void SharedDelayCallback(int frames, Action action)
    {
        Run(Steps());

        IEnumerator Steps()
        {
            if (frames > 1) yield return null;
            action();
        }
    }

    public void SharedAsyncLoad(string path, Type type, Action<EngineObject?, object?> action, object? parameter) =>
        SharedDelayCallback(0, () => action(null, parameter));

    protected override void CreateStep()
    {
        AppHelper.time = Time.Now;
        Name = "AppHelperProxy-1";
    }

    protected override void FrameStep()
    {
        AppHelper.time = Time.Now;
        AppHelper.realTime = Time.RealNow;
        AppHelper.deltaTime = Time.Delta;
        AppHelper.framePerSecond = Application.TargetFrameRate;
        _updateDelta += Time.Delta;
        if (_updateDelta > 1) StepWorldClock();
    }

    // The remainder of each second and each hour is dropped, so the world's clock runs slower than its rate says.
    void StepWorldClock()
    {
        _updateDelta = 0;
        AppHelper.gameWorldZeroBasedTime = (int)(AppHelper.time * AppHelper.gameWorldTimeRate);
        if (AppHelper.gameWorldZeroBasedTime - _preHourPoint < Hour) return;
        _preHourPoint = AppHelper.gameWorldZeroBasedTime;
        if (++AppHelper.gameWorldZeroBasedHour < 24) return;
        AppHelper.gameWorldZeroBasedDay++;
        AppHelper.gameWorldZeroBasedHour = 0;
    }
}
