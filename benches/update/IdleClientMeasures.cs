/*
 * Measures what a frame costs when the client's request queues, SDK agent and views have nothing
 * left to do. The constructor creates them all, sends one request through each queue and steps the
 * game until everything has answered; Steps then runs only idle frames.
 */
using System;
using System.Threading;
using Engine;
using KZ;
using Nimbo;
using Services;
using Veltra.Framework;

namespace Bench.update;

/// <summary>Everything that checks in every frame whether it has work, after each has had some.</summary>
public sealed class IdleClientMeasures : MeasuredGame
{
    const float Frame = 1 / 30f;

    static IdleClientMeasures() => Modules.Add(typeof(Logger).Assembly);

    public IdleClientMeasures()
    {
        Log.Filter = LogKind.Error;
        // Needed only for the first answers; it is disposed when the constructor returns, before
        // Steps runs.
        using var services = LocalServices.Start(Folder);
        Certificates.Pin(services.CertificatePem);
        Phone.Install(services.Address);

        var hosts = new SceneObject().Add<MainThreadManager>().Object;
        hosts.Add<KZHttpHelper>();
        hosts.Add<TWSDKAgent>();
        VeltraCore.Instance.RegisterUpdate(static () => NimboBusMgr.getInstance.Tick(Time.Delta));
        for (var i = 0; i < 2_000; i++) new SceneObject().Add<UIBaseView>();

        var address = services.Address + "a/Index/main.json";
        var answers = 0;
        KZHttpHelper.CreateHttpRequest(address, _ => answers++);
        NimboHttpRequester.CreateHttpRequest(address, _ => answers++);
        // The condition itself steps the game, so the wait drives the work it waits for. After 20
        // seconds without success it gives up, and the constructor throws.
        var isIdle = SpinWait.SpinUntil(() =>
        {
            Game.Step(Frame);
            return answers == 2 && TWSDKAgent.mIsCallBackInitState && NimboBusMgr.getInstance.IsAllDone();
        }, TimeSpan.FromSeconds(20));
        if (!isIdle) throw new InvalidOperationException("The local services have not answered");
    }

    [Measure("10,000 idle steps with both request queues, the SDK agent and 2,000 clean views", TargetBytes = 0)]
    public void Steps()
    {
        for (var i = 0; i < 10_000; i++) Game.Step(Frame);
    }
}
