using System;
using System.Diagnostics;
using System.Linq;
using System.Threading;
using Engine;
using KZ;
using Services;
using Xunit;

namespace Tests;

/// <summary>
/// Scripts with the SDK agent as "sdk", on a phone with services of its own. A callback <c>note 'name'</c> writes its calls to
/// <see cref="Heard"/>, like "name(true,7)".
/// </summary>
sealed class SdkGame : IDisposable
{
    public const string Key = "KeyOfTheGame";

    const string Scripts = """
        sdk, heard = TWSDKAgent.GetInstance(), {}
        function note(name)
          return function(...)
            local texts = {}
            for i = 1, select('#', ...) do texts[i] = tostring((select(i, ...))) end
            heard[#heard + 1] = name .. '(' .. table.concat(texts, ',') .. ')'
          end
        end
        SceneManager, SystemManager = { GotoReloginScene = note 'relogin' }, { GooglePayFail = note 'payFail' }
        """;

    readonly ScriptGame _scripts = new();

    public SdkGame(string switches = "", string? address = null)
    {
        Services = LocalServices.Start(Game.Folder);
        Services.Switches = Switches.Parse(switches);
        Certificates.Pin(Services.CertificatePem);
        Deployment.Current = new() { OperatorAppKey = Key, PaymentResult = "https://pay.test/" };
        Phone = Phone.Install(address ?? Services.Address);
        MainThreadManager.Create();
        Agent = new SceneObject("TWSDK").Add<TWSDKAgent>();
        _scripts.Start(Scripts);
    }

    public LocalServices Services { get; }
    public Phone Phone { get; }
    public TWSDKAgent Agent { get; }
    public TestGame Game => _scripts.Game;
    public string[] Errors => _scripts.Errors;

    public string Heard => Eval("return table.concat(heard, ' ')");

    public string Log
    {
        get { lock (Game.Log) return string.Join('\n', Game.Log.Select(line => line.Text)); }
    }

    /// <summary>The Java object whose methods the SDK calls.</summary>
    public JavaProxy Callback => (JavaProxy)Phone.Calls.Last(call => call.Method == "SetCallback").Arguments[0]!;

    /// <summary>The calls that the phone got, like "Pay('o1',3)". Only texts are in quotes.</summary>
    public string Calls => string.Join(' ', Phone.Calls.Select(call => $"{call.Method}({string.Join(',', call.Arguments.Select(Show))})"));

    public void Dispose()
    {
        _scripts.Dispose();
        Services.Dispose();
    }

    public string Eval(string code) => _scripts.Eval(code);

    public SdkGame Initialised()
    {
        Until(() => TWSDKAgent.mIsCallBackInitState);
        return this;
    }

    public SdkGame SignedIn()
    {
        Initialised().Agent.Login(null);
        Until(() => Agent.mToken is not null);
        return this;
    }

    /// <summary>Adds the agent of the makers' own SDK, which is "sdk" from then on. Only its calls are listed.</summary>
    public SdkGame WithHub()
    {
        Initialised().Phone.Calls.Clear();
        new SceneObject("HubSDK").Add<HubSDKAgent>();
        Game.Step();
        OnJavaThread(static () => { });
        Game.Step();
        Eval("sdk = HubSDKAgent.GetInstance()");
        return this;
    }

    public void Until(Func<bool> isSo)
    {
        for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed < TimeSpan.FromSeconds(20), Log);
            Game.Step();
        }
    }

    /// <summary>
    /// Runs the action on the Java thread, after all that is queued there, and waits for its end. No frame runs meanwhile.
    /// </summary>
    public static void OnJavaThread(Action action)
    {
        using var done = new ManualResetEventSlim();
        JavaRuntime.Answer(action);
        JavaRuntime.Answer(done.Set);
        Assert.True(done.Wait(TimeSpan.FromSeconds(20)));
    }

    static string Show(object? argument) => argument switch
    {
        null => "null",
        string text => $"'{text}'",
        string[] texts => $"[{string.Join(',', texts)}]",
        JavaMap map => $"{{{string.Join(',', map.Select(pair => $"{pair.Key}={pair.Value ?? "null"}"))}}}",
        JavaProxy => argument.GetType().Name,
        _ => $"{argument}",
    };
}
