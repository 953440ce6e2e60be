/*
 * Plays the sample game from the first start through update, sign-in, sign-out and repair to the
 * exit, and compares each stretch with the log, the calls that reached the phone and the pixels on
 * the screen. The steps of the long test share one Road and depend on their order: Boot leaves the
 * offer of the download open, Update accepts it, and SeeTitle waits for the result. Stages and
 * Events read the whole run so far, so later expectations contain the earlier ones. A second test
 * plays without an update, as a counterpart for the measurement of the lit letters.
 */
using System;
using System.IO;
using System.Linq;
using System.Threading;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.player;

/// <summary>
/// The sample game as a new player meets it. With ROAD_PICTURES in the environment a picture of each stage is written to that folder.
/// </summary>
public sealed class RoadTests(SamplePackage sample) : IClassFixture<SamplePackage>, IDisposable
{
    /// <summary>
    /// When null, Look does nothing and the screen is smaller.
    /// </summary>
    static readonly string? s_pictures = Environment.GetEnvironmentVariable("ROAD_PICTURES");

    /// <summary>
    /// Parts of log lines, in the order in which a first start logs them. The last two belong to a
    /// restart of the scripts, and FirstStart cuts them off by position, so new stages must go
    /// before them.
    /// </summary>
    static readonly string[] s_stages =
    [
        "after init TWSDK", "after Boot awake", "_BeforeUpdateExtract", "_RequestVersionInfo", "OnAllDone", "AfterHotUpdate",
        "StartLauncher", " Ready", " InitedLua",
        "RestartLuaVM", "StopLuaVM",
    ];

    /// <summary>
    /// The width follows from the height: 270 gives 480 by 270, 720 gives 1280 by 720.
    /// </summary>
    readonly Road _road = new(sample, "", Display.OffScreen) { Height = s_pictures is null ? 270 : 720 };
    int _pictures;

    public void Dispose() => _road.Dispose();

    [Fact]
    public void From_the_first_start_over_sign_in_sign_out_and_repair_to_the_exit()
    {
        _road.Start();
        Boot();
        Update();
        SeeTitle("title");
        Assert.Equal(FirstStart(chain: true), Stages());
        // Kept to show later that signing in and out reports nothing new, and that a repair
        // reports the same series once more.
        var events = Events();
        Assert.Equal(UpdateEvents(), events);

        SignInAndOut();
        SeeTitle("title-after-sign-out");
        Assert.False(KZGameBooterState.IsFirstRun);
        Assert.Equal(events, Events());

        // The first Repair is cancelled, so the question must also open a second time.
        _road.Press("Repair", "Cancel", "Repair");
        Look("repair");
        _road.Press("Confirm");
        bool hasDatabase = File.Exists(_road[HotUpdater2._HU2DOWNLOAD_DB]) || File.Exists(_road[HotUpdater2._HU2UPGRADE_DB]);
        // Has to be checked before ToTitle, which downloads the files again.
        Assert.False(Directory.Exists(_road["_AB"]) || hasDatabase);
        _road.Until(() => Road.IsSizeAsked);
        Look("size-after-repair");
        _road.ToTitle();
        SeeTitle("title-after-repair");
        Assert.True(KZGameBooterState.IsFirstRun);
        // The log still holds the first start. The second round skips its first two stages,
        // because the SDK is not initialised again and the booter's awakening is already listed
        // before the restart, and it has no " Ready".
        Assert.Equal(
            [.. FirstStart(chain: true), "after Boot awake", "RestartLuaVM", "StopLuaVM", .. FirstStart(chain: false)[2..]],
            Stages());
        Assert.Equal([.. events, .. events], Events());
        _road.AssertUpdated();

        Assert.Empty(_road.Errors);
        _road.Press("Exit");
        Assert.True(Application.HasQuit);
    }

    /// <summary>
    /// Shows that the light comes from the update: at most 1% of the band may be flame-coloured
    /// here, against at least 8% in SeeTitle.
    /// </summary>
    [Fact]
    public void Without_the_update_the_letters_are_not_lit()
    {
        _road.Services.Switches = new() { Nothing = true };
        _road.Start().ToTitle();
        _road.Wait(1);
        Look("unlit");
        Assert.InRange(LitShare(), 0, 0.01);
    }

    /// <summary>Checks what the start needs from the first scene and the SDK. Without any of it, it would hang without an error.</summary>
    void Boot()
    {
        // Blocks the Java thread, so that the SDK's answer has to wait.
        var javaThread = new ManualResetEventSlim();
        JavaRuntime.Answer(javaThread.Wait);
        try
        {
            _road.Game.Step(3, Time.LongestFrame);
            Look("splash");
            var queue = SceneObject.FindFirst<MainThreadManager>();
            Assert.True(queue && !queue.Get<KZGameBooter>() && !queue.Transform.Parent,
                "the main thread's queue has an object of its own in the first scene");

            // The service has answered the SDK, but the blocked Java thread has not passed it on.
            // That gap is what the check of mIsCallBackInitState below needs.
            _road.Until(() => Road.IsSizeAsked && _road.Services.Served.Any(request => request is { Path: "/operator/init", Status: 200 }));
            _road.Wait(0.3f);
            Look("size");
            Assert.True(SceneObject.Find("Exit") && Finger.Reach("Exit") is null, "the notice covers the start screen");
            Assert.False(TWSDKAgent.mIsCallBackInitState);
        }
        finally { javaThread.Set(); }
        // The thread is released in the finally block, even after a failed check, and only then
        // can the answer arrive.
        _road.Until(() => TWSDKAgent.mIsCallBackInitState);

        Assert.False(KZGameBooter.s_BootBundles || SceneObject.FindFirst<DefaultMoviePlay>());
        Assert.True(SceneObject.Find("KZsysEvtTicker"));
        Assert.Equal((false, true, false),
            (HotUpdater2.GetLazyInstance!.IsBlockedByMinVersion, KZNetWorkContext.IsOpenServer, KZNetWorkContext.IsChannelReview));
        // The server list must come from this test's own services, which the port shows.
        Assert.Equal(_road.Services.GameServer.LoginEndPoint.Port, ServerListInstance.CurrentServerList[0].loginPort);
        var launcher = SceneObject.FindFirst<KZGameBooterV2>()!.luaLauncher!;
        Assert.True(!launcher.Active && launcher.Get<KZLuaLauncher>() && launcher.Get<DontDestroy>());
    }

    /// <summary>
    /// Expects the offer of the download to be open. Until it is accepted no file may be requested.
    /// </summary>
    void Update()
    {
        Assert.DoesNotContain(_road.Services.Served, request => request.Path.Contains("/Files/"));
        // Slows the download down, so that the bar can be seen between 5% and full. The limit is
        // lifted again at the end.
        _road.Services.Switches = new() { Rate = 100_000 };
        _road.Press("Ok");
        var bar = UIHotUpdater.s_pLazyInstance!.uiProgressBar;
        _road.Until(() => bar.Value > 0.05f);
        Look("bar");
        Assert.True(bar.ActiveAndEnabled && bar.Value < 1 && !SceneObject.Find("Repair"));
        _road.Services.Switches = new();
    }

    void SignInAndOut()
    {
        _road.Press("SignIn");
        _road.Until(() => Road.Text("ServerState")!.Contains("Connected") && Finger.Reach("Enter") is not null);
        Look("signed-in");
        _road.Press("Enter");
        _road.Until(() => Finger.Reach("Account") is not null);
        Look("menu");
        Assert.False(SceneObject.FindFirst<UIStartGame>() || KZGameBooterV2.s_DefaultBundles);
        _road.Press("Account");
        _road.Wait(0.4f);
        Look("account");
        _road.Press("SignOut");
    }

    /// <summary>
    /// Waits for the lantern text too, not just for a reachable button. Exactly one launch notice
    /// may exist, so a restart that left the old one behind would be found.
    /// </summary>
    void SeeTitle(string stage)
    {
        _road.Until(() => Road.IsAtTitle && Road.Text("Tonight/Text") == "1,204 lanterns tonight");
        _road.Wait(1);
        Look(stage);
        Assert.InRange(LitShare(), 0.08, 0.6);
        var notices = from root in Engine.Scenes.SceneManager.AllRoots() where root.Get<UILaunchNotice>() select root;
        Assert.Single(notices);
    }

    /// <summary>
    /// Leaves out the two restart stages, and " Ready" too if chain is false.
    /// </summary>
    static string[] FirstStart(bool chain) => [.. s_stages[..^2].Where(stage => chain || stage != " Ready")];

    /// <summary>
    /// Goes by the order of the log. A line that contains two stages is listed for both.
    /// </summary>
    string[] Stages() => [.. from line in _road.Log from stage in s_stages where line.Text.Contains(stage) select stage];

    string[] Events() => [..
        from call in _road.Phone.Calls
        where call.Method.EndsWith("Event") && call.Method != "LogEvent"
        select $"{call.Method} {call.Arguments[0]}"];

    /// <summary>
    /// The pairs at the end number one more than the changed files: three files would give four
    /// pairs, eight entries after the first six.
    /// </summary>
    string[] UpdateEvents() =>
    [
        "GetServerListEvent Begin", "ResReqEvent Begin", "GetServerListEvent Success",
        "UpdateAssetEvent Begin", "ResDecEvent Begin", "ResReqEvent Success",
        // Once for each file, and once at the end.
        .. Enumerable.Range(0, _road.Changed.Length + 1).SelectMany(_ => (string[])["UpdateAssetEvent Success", "ResDecEvent Success"]),
    ];

    /// <summary>The share of flame-coloured pixels in a band through the middle of the title's letters.</summary>
    static double LitShare()
    {
        // The band spans 10% to 90% of the width and 40% to 60% of the height of the letters. Red
        // must exceed blue by more than 30, so (230, 160, 100) counts and white does not. An empty
        // band would throw in Average.
        var (low, high) = (Finger.On("Letters", 0.1f, 0.4f).Point, Finger.On("Letters", 0.9f, 0.6f).Point);
        var pixels = Screen.Capture();
        var band =
            from y in Enumerable.Range((int)low.y, (int)(high.y - low.y))
            from x in Enumerable.Range((int)low.x, (int)(high.x - low.x))
            select pixels[y * Screen.Width + x];
        return band.Average(pixel => pixel is { r: > 220, g: > 150 } && pixel.r > pixel.b + 30 ? 1 : 0);
    }

    /// <summary>
    /// The number goes up with each picture written, so the names sort in the order of play:
    /// 01-splash.png comes first.
    /// </summary>
    void Look(string stage)
    {
        if (s_pictures is not null) WholeFile.Write(Path.Join(s_pictures, $"{++_pictures:00}-{stage}.png"), Screen.CapturePng());
    }
}
