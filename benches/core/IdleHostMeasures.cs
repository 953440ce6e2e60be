using System;
using System.Threading;
using Engine;
using KZ;
using Player;
using Services;
using Veltra;
using Veltra.Framework;

namespace Bench.core;

/// <summary>The sample game after its start, and the hosts that this start doesn't create, each with something that waits.</summary>
public sealed class IdleHostMeasures : MeasuredGame
{
    const float Frame = 1 / 30f, Ages = 1e9f;

    static IdleHostMeasures() => Modules.Add(typeof(Logger).Assembly);

    /// <param name="state">The game state to be in. Its scene takes the start screen's place.</param>
    public IdleHostMeasures(int state) : base(_ => SampleFolder.Path)
    {
        // Its folder holds no index, so there is nothing to download.
        using var services = LocalServices.Start(Folder);
        new Installation().With(services).Apply();
        if (!SpinWait.SpinUntil(StepToTitle, TimeSpan.FromMinutes(1)))
            throw new InvalidOperationException("The game has not come to its title");

        var hosts = new SceneObject().Add<AppRoot>().Object;
        hosts.Add<KZTimeoutManager>().CreateTimeout(null, Ages);
        hosts.Add<GameStateMgr>().SetNextStateWithLoading((GameStateId)state);
        new SceneObject("HubSDK").Add<HubSDKAgent>();
        AssetManager.Create();
        AssetManager.Instance!.StartLoad();
        AssetManager.Instance.StartAutoClear();
        DownloadManager.Instance.SetCredentials("", "");
        Timers.Instance.Create(null).Start(Ages);
        ITweenHelper.CreateTimeout(hosts, null, Ages);
        KZSysEventMgr.PushEventDelay(KZSysEventType.BATTLE_START, null, int.MaxValue);
        VeltraCore.Instance.RegisterUpdate(static () => { });
        Step(200);
    }

    [Measure("10,000 idle frames with every host alive, title", TargetBytes = 0)]
    public void Frames() => Step(10_000);

    [Measure("10,000 idle frames with every host alive, game state", Size = (int)GameStateId.Login, TargetBytes = 0)]
    public void InState() => Frames();

    static bool StepToTitle()
    {
        Step(1);
        return Finger.Reach("SignIn") is not null;
    }

    static void Step(int frames)
    {
        for (var i = 0; i < frames; i++) Game.Step(Frame);
    }
}
