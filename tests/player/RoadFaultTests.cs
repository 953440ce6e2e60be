/*
 * Puts one fault at a time in the way of the sample game's update and checks what the player reads
 * and how the game recovers. The table s_cases holds, for each fault, the switches for the
 * services, the expected message, and steps for before and after. A_fault_is_got_over_or_shown
 * takes a case by its name, drives a Road until the title or a message shows, and hands over to
 * the case's last step, which often clears the fault and retries. The remaining tests cover
 * damaged files on the device, an update with nothing in it, and an SDK that is slow to answer.
 * Faults of the disk, the certificate and the clock are set in static members, not in the Road.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Services;
using Xunit;

namespace Tests.player;

/// <summary>Faults on the way to the title: the message that the player gets, and how the game goes on.</summary>
public sealed class RoadFaultTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>One of the files that the sample's update changes.</summary>
    const string Name = "_default_bundle", Place = "_AB/" + Name;

    /// <summary>
    /// Part of the notice for a file that could not be fetched or saved. It is compared as a
    /// case-sensitive substring.
    /// </summary>
    const string Stopped = "The download has stopped";
    /// <summary>
    /// The byte at which a transfer is cut, and the length of the partial file that LeavePartial
    /// writes. It must not exceed the length of the served file, or taking the slice throws.
    /// </summary>
    const int Half = 200_000;

    /// <summary>
    /// The keys are also the test names. A null message means that the update must come through
    /// without a word to the player; otherwise the message must contain the text.
    /// </summary>
    static readonly Dictionary<string, Case> s_cases = new()
    {
        ["cut half-way"] = new($"cut={Name}@{Half}", null, road => AssertAsked(road, "a 0", $"b {Half}")),
        ["bad bytes once"] = new($"bad-bytes={Name}*1", null, road => AssertAsked(road, "a 0", "b 0")),
        ["bad bytes always"] = new($"bad-bytes={Name}", Stopped, road =>
        {
            // Both addresses are tried twice before the player is told, and each request starts at
            // byte 0, so nothing of a damaged file is resumed.
            AssertAsked(road, "a 0", "b 0", "a 0", "b 0");
            RetryFile(road);
        }),
        ["bad index twice"] = new("bad-index=2", null, road => Assert.Equal(3, IndexRequests(road))),
        ["bad index, confirmed"] = new("bad-index", "list of new files", road => AssertQuitsUnchanged(road, () =>
        {
            // The panel's handler is called directly, so a frame is stepped by hand before the
            // quit is checked.
            SceneObject.FindFirst<UIStartConfirmPanel>()!.OnClickConfirm();
            road.Step();
        })) { Before = Install },
        ["bad index, cancelled"] = new("bad-index", "list of new files", road =>
        {
            AssertQuitsUnchanged(road, () => road.Press("Cancel"));
        }) { Before = Install },
        ["first address down"] = new("a-down", null, road =>
        {
            // Refused requests and those to the operator are left out. What remains is what the
            // client really received, which must come from b alone.
            var delivered = road.Services.Served
                .Where(request => request.Status < 300 && !request.Path.StartsWith("/operator/"))
                .Select(request => request.Path).ToArray();
            Assert.All(delivered, path => Assert.StartsWith("/b/", path));
            int documents = delivered.Count(path => path.EndsWith(".txt"));
            int indexes = delivered.Count(path => path.Contains("/Index/"));
            int files = delivered.Count(path => path.Contains("/Files/"));
            // Two documents, one index, and one delivery for each changed file. A file fetched
            // twice would raise the last count.
            Assert.Equal((2, 1, road.Changed.Length), (documents, indexes, files));
        }),
        ["all down"] = new("all-down", "service has a problem", road => Retry(road, "Confirm")),
        ["silent"] = new("silent", "can't be reached", road =>
        {
            // Undone before the retry, because with frames of five seconds the game's time-outs
            // would also strike requests that are being answered.
            Http.TrustsFrames = false;
            road.FrameLength = null;
            Retry(road, "Confirm");
        })
        {
            Before = road =>
            {
                // Lets game time run ahead of the clock: twelve frames make a minute, so the long
                // time-out comes soon, while Road's own patience still goes by the real clock.
                Http.TrustsFrames = true;
                road.FrameLength = 5;
            },
        },
        ["disk full in a file"] = new("", Stopped, RetryFile) { Before = _ => FillDiskAt(Name + ".temp") },
        ["disk full in the copy of the scripts"] = new("", "can't save its files", road =>
        {
            // The scripts are copied before anything is asked of the first address, so a full disk
            // must stop the start that early.
            Assert.DoesNotContain(road.Services.Served, request => request.Path.StartsWith("/a/"));
            // A pause makes the client save its databases. After the failed copy it must not
            // record an upgrade that did not happen.
            Application.Pause(true);
            Assert.False(File.Exists(road[HotUpdater2._HU2UPGRADE_DB]));
            Application.Pause(false);
            Retry(road, "Confirm");
        }) { Before = _ => FillDiskAt("OrbNode_1.orbfs.new" + WholeFile.HalfWritten) },
        ["old client"] = new("old-client", "out of date", road =>
        {
            // Takes the place of the real browser, so the test can see which address is opened,
            // and that it is opened once.
            var opened = new List<string>();
            Application.AddressOpener = address =>
            {
                opened.Add(address);
                return true;
            };
            road.Press("Ok");
            Assert.Equal(["https://lanternfall.example/download"], opened);
            Assert.Equal((true, 0), (Application.HasQuit, IndexRequests(road)));
        }),
        ["closed"] = new("closed", "The lake is closed", road =>
        {
            // Time alone must not let the player in: after five seconds the scripts are still
            // down, no index was requested, and the message still stands.
            road.Wait(5);
            Assert.Equal((false, 0), (Road.IsUp, IndexRequests(road)));
            Assert.Contains("The lake is closed", Seen());
            road.Press("Exit");
            Assert.True(Application.HasQuit);
        }),
        ["operator refuses"] = new("init-fails", "sign-in service", road =>
        {
            road.Press("Ok");
            // The switches still refuse, so the first Ok leads to a second failure. The count of 2
            // includes the one from the start, and the wait for Seen makes sure that the notice is
            // open again.
            road.Until(() => road.Logged("TWSDK Init Fail") == 2 && Seen() is not null);
            Retry(road, "Ok");
        }),
        ["no ranges, and a partial file"] = new("no-ranges", null, road =>
        {
            // One request for the rest is enough. That the file is whole, whatever part the
            // service sent back, has been checked by AssertUpdated before this step.
            AssertAsked(road, $"a {Half}");
        }) { Before = road => LeavePartial(road, ..Half) },
        ["a partial file that is complete"] = new("", null, road => AssertAsked(road)) { Before = road => LeavePartial(road, ..) },
        ["wrong certificate"] = new("", "No secure connection", road =>
        {
            // The pinned certificate was made for this test and is not the service's, so the
            // connection must break before any request is served.
            Assert.Empty(road.Services.Served);
            road.Press("Cancel");
            Assert.True(Application.HasQuit);
        }) { Before = _ => Certificates.Pin(ScriptedServer.MakeCertificate().ExportCertificatePem()) },
    };

    /// <summary>
    /// The theory gets names instead of cases, since a Case holds delegates; the test looks the
    /// name up again.
    /// </summary>
    public static TheoryData<string> Cases => [.. s_cases.Keys];

    /// <summary>
    /// The first wait ends at running scripts or at a message. If that message is the offer of the
    /// download it is accepted, and the second wait ends at the title or the next message. A fault
    /// that already showed in the first wait ends the second one at once.
    /// </summary>
    [Theory, MemberData(nameof(Cases))]
    public void A_fault_is_got_over_or_shown(string name)
    {
        var fault = s_cases[name];
        using var road = new Road(sample).Start();
        fault.Before?.Invoke(road);
        // Set after Before has run, so that Install can fetch the update undisturbed and the fault
        // meets the run that follows.
        road.Services.Switches = Switches.Parse(fault.Switches);

        road.Until(() => Road.IsUp || Seen() is not null);
        if (Road.IsSizeAsked) road.Press("Ok");
        road.Until(() => Road.IsAtTitle || Seen() is not null);
        if (fault.Seen is not null) Assert.Contains(fault.Seen, Seen());
        else
        {
            Assert.Null(Seen());
            road.AssertUpdated();
        }
        fault.Afterwards(road);
    }

    /// <summary>
    /// Flips one bit of one file, keeping its length, and expects the next start to name the file
    /// in its single error and to repair it. The rounds build on each other: AssertUpdated at the
    /// end of one gives the next a sound installation.
    /// </summary>
    [Fact]
    public void A_damaged_download_that_every_start_needs_is_replaced()
    {
        using var road = new Road(sample).Start();
        road.ToTitle();
        var length = road.Served(Name).Length;
        // In the header, in the directory, in an asset, and the last byte. The update has no boot bundle: that one is only deleted.
        (string, Index)[] flips = [(Name, 12), (Name, 60), (Name, length / 2), (Name, ^1), ("_boot_bundle", ^1), ("Android", ^1)];
        foreach (var (name, position) in flips)
        {
            // The game is ended first, so that the file is changed between two runs and not under
            // a running one.
            road.End();
            var bytes = road.Served(name);
            bytes[position] ^= 1;
            File.WriteAllBytes(road["_AB/" + name], bytes);
            road.Start().ToTitle();
            Assert.Contains("_AB/" + name, Assert.Single(road.Errors));
            // This also proves that the boot bundle was deleted, because the folder may hold just
            // the changed files.
            road.AssertUpdated();
        }
    }

    [Fact]
    public void With_nothing_to_download_nothing_is_asked()
    {
        using var road = new Road(sample, "nothing").Start();
        // Seen is part of the condition so that an unexpected message fails the next check with
        // its text, and not after a minute's wait.
        road.Until(() => Road.IsAtTitle || Seen() is not null);
        Assert.Null(Seen());
        Assert.Empty(road.Recorded());
        Assert.DoesNotContain(road.Services.Served, request => request.Path.Contains("/Files/"));
    }

    /// <summary>
    /// The update is through but the SDK is silent, so the launcher must not appear while Exit
    /// stays within reach. Clearing the switches lets the answer come.
    /// </summary>
    [Fact]
    public void The_start_screen_stays_until_the_SDK_has_answered()
    {
        using var road = new Road(sample, "nothing,init-never").Start();
        road.Until(() => road.Logged("AfterHotUpdate") > 0);
        road.Wait(5);
        Assert.True(Finger.Reach("Exit") is not null && !SceneObject.FindFirst<KZLuaLauncher>());
        Assert.Equal("Waiting for the sign-in service...", Road.Text("SDKWait"));
        road.Services.Switches = new();
        road.Until(() => Road.IsAtTitle);
        // Logged once: the two events that the start waits for must not launch the game twice.
        Assert.Equal((1, null), (road.Logged("hotupdate && sdkinit finished"), Road.Text("SDKWait")));
    }

    /// <summary>The text of the question or notice that waits for the player; null if there is none.</summary>
    static string? Seen() => Road.Question ?? Road.Notice ?? Road.Text("Notice/Message");

    /// <summary>
    /// Counts failed requests too: two bad indexes and a good one make 3.
    /// </summary>
    static int IndexRequests(Road road) => road.Services.Served.Count(request => request.Path.Contains("/Index/"));

    /// <param name="requests">The requests for the file: "b 200000" asked the address b for all from byte 200,000 on.</param>
    static void AssertAsked(Road road, params string[] requests)
    {
        // Cuts each request down to address and first byte: a path that starts with "/b/" and the
        // range "bytes=200000-" give "b 200000". A request without a range fails the test with an
        // exception. With no expected requests, the file must not have been asked for.
        var asked =
            from request in road.Services.Served
            where request.Path.EndsWith("/Files/" + Name)
            select $"{request.Path[1]} {request.Range!["bytes=".Length..^1]}";
        Assert.Equal(requests, asked);
    }

    /// <summary>
    /// Clears the faults of services and disk before the button is pressed, or the new attempt
    /// would run into them again. The update must then be complete.
    /// </summary>
    static void Retry(Road road, string button)
    {
        road.Services.Switches = new();
        Disk.Current = new();
        road.Press(button);
        road.ToTitle();
        road.AssertUpdated();
    }

    static void RetryFile(Road road)
    {
        // The client saves its database when the application pauses.
        Application.Pause(true);
        Application.Pause(false);
        // Checked before the retry: the failed file is neither listed nor on the device, whole or
        // partial, so the retry has to fetch it anew.
        Assert.DoesNotContain(Name, road.Recorded());
        Assert.False(File.Exists(road[Place]) || File.Exists(road[Place + ".temp"]));
        Retry(road, "Ok");
    }

    /// <summary>Installs the update, starts again, and marks the databases by their date, to see whether they are written.</summary>
    static void Install(Road road)
    {
        // The second Start does not step a frame, so the new run first moves in the test itself,
        // with the fault in place. Setting the dates throws if a database is missing, so both must
        // exist by then.
        road.ToTitle();
        road.Start();
        foreach (var name in Databases) File.SetLastWriteTimeUtc(road[name], DateTime.UnixEpoch);
    }

    static string[] Databases => [HotUpdater2._HU2DOWNLOAD_DB, HotUpdater2._HU2UPGRADE_DB];

    /// <summary>
    /// The answer must end the game without starting the launcher. A database that was written has
    /// a new date, and one that was deleted does not report the marked date either, so both would
    /// be noticed.
    /// </summary>
    static void AssertQuitsUnchanged(Road road, Action answer)
    {
        answer();
        Assert.Equal((true, 0), (Application.HasQuit, road.Logged("StartLauncher")));
        Assert.All(Databases, name => Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(road[name])));
    }

    /// <summary>
    /// Fails just the half-way write of paths with this ending; other writes go on as usual. It
    /// lasts until Disk.Current is replaced, as Retry does.
    /// </summary>
    static void FillDiskAt(string file) => Disk.Current = new InterceptedDisk((change, path) =>
    {
        if (change == DiskChange.HalfWrite && path.EndsWith(file)) throw new IOException("No space left on device");
    });

    /// <summary>
    /// Puts the first bytes of the true file where the client looks for an unfinished download:
    /// ..Half leaves 200,000 bytes, and .. the whole file under its temporary name.
    /// </summary>
    static void LeavePartial(Road road, System.Range part) => WholeFile.Write(road[Place + ".temp"], road.Served(Name).AsSpan(part));

    /// <param name="Seen">Part of the message that the player gets; null if the update comes through without one.</param>
    sealed record Case(string Switches, string? Seen, Action<Road> Afterwards)
    {
        /// <summary>
        /// Runs on a started game that has not had its first frame, while the services still work
        /// normally.
        /// </summary>
        public Action<Road>? Before { get; init; }
    }
}
