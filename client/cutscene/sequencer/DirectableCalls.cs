using System;
using Engine;

namespace Reel;

/// <summary>What a play calls on its groups, tracks and clips.</summary>
enum DirectableCall { Enter, Update, Exit, ReverseEnter, Reverse, RootEnabled, RootUpdated, RootDisabled, Interrupt }

static class DirectableCalls
{
    /// <summary>A call that fails is logged, so that the play goes on. A destroyed target is skipped.</summary>
    public static void Call(this IDirectable target, DirectableCall call, float time = 0, float previousTime = 0)
    {
        if (!EngineObject.Exists(target)) return;
        try
        {
            switch (call)
            {
                case DirectableCall.Enter: target.Enter(); break;
                case DirectableCall.Update: target.Update(time, previousTime); break;
                case DirectableCall.Exit: target.Exit(); break;
                case DirectableCall.ReverseEnter: target.ReverseEnter(); break;
                case DirectableCall.Reverse: target.Reverse(); break;
                case DirectableCall.RootEnabled: target.RootEnabled(); break;
                case DirectableCall.RootUpdated: target.RootUpdated(time, previousTime); break;
                case DirectableCall.RootDisabled: target.RootDisabled(); break;
                case DirectableCall.Interrupt: target.Interrupt(); break;
            }
        }
        catch (Exception e)
        {
            Log.Exception(e, ReelLogger.PathOf((Component)target));
        }
    }

    /// <summary>Whether it takes part in the play that begins. A failure keeps it out.</summary>
    public static bool TryInitialize(this IDirectable target)
    {
        try
        {
            return target.isActive && target.Initialize();
        }
        catch (Exception e)
        {
            Log.Exception(e, ReelLogger.PathOf((Component)target));
            return false;
        }
    }
}
