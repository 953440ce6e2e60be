using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Loggers;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.NoEmit;
using Perfolizer.Horology;

namespace Bench;

/// <summary>What the measuring package sees: one benchmark, whose parameter tells which subject is called.</summary>
public class Run
{
    static readonly IConfig Config = ManualConfig.CreateEmpty()
        .AddLogger(NullLogger.Instance)
        .AddJob(Job.Default
            .WithToolchain(InProcessNoEmitToolchain.Instance)
            .WithWarmupCount(5)
            .WithIterationCount(50)
            .WithIterationTime(TimeInterval.FromMilliseconds(10)))
        .WithArtifactsPath(Path.Combine(AppContext.BaseDirectory, "reports"))
        .WithOptions(ConfigOptions.DisableLogFile);

    static Subject[] subjects = [];
    Subject subject = null!;

    public static IEnumerable<int> Numbers => Enumerable.Range(0, subjects.Length);

    [ParamsSource(nameof(Numbers))]
    public int Number { get; set; }

    [GlobalSetup]
    public void SetUp() => (subject = subjects[Number]).SetUp();

    [Benchmark]
    public void Call() => subject.Call();

    [GlobalCleanup]
    public void Finish() => subject.Finish();

    /// <summary>Measures the subjects one after another and fills in their figures.</summary>
    public static void Of(Subject[] measured)
    {
        subjects = measured;
        // Whatever else the machine does only ever adds time, so the shortest is the truest.
        foreach (var report in BenchmarkRunner.Run<Run>(Config).Reports)
            subjects[(int)report.BenchmarkCase.Parameters[nameof(Number)]].Time = report.ResultStatistics!.Min;
    }
}
