using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Threading;
using System.Threading.Tasks;
using Xunit;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Tests;

/// <summary>
/// Lets several processes share one run of the tests. Each goes through all test classes and runs those that it is the first to claim,
/// by creating a file in the folder that TEST_CLAIMS names. So each class runs once, and no process idles while classes are left.
/// </summary>
public sealed class SharedRun(IMessageSink messages) : XunitTestFramework(messages)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName name) =>
        new Executor(name, SourceInformationProvider, DiagnosticMessageSink);

    static bool Claim(ITestCollection collection)
    {
        var folder = Environment.GetEnvironmentVariable("TEST_CLAIMS");
        if (string.IsNullOrEmpty(folder)) return true;
        var claim = Path.Join(folder, collection.DisplayName);
        try
        {
            File.Open(claim, FileMode.CreateNew).Dispose();
            return true;
        }
        catch (IOException) when (File.Exists(claim))
        {
            return false;
        }
    }

    /// <summary>Writes down which class is running. ./test prints that if the process dies.</summary>
    static void NoteRunning(ITestCollection collection)
    {
        var folder = Environment.GetEnvironmentVariable("TEST_FOLDER");
        if (!string.IsNullOrEmpty(folder)) File.WriteAllText(Path.Join(folder, "running"), $"It was at: {collection.DisplayName}");
    }

    /// <summary>Classes that play the sample game take longest and run first, so that no process is left with one at the end.</summary>
    static bool PlaysSample(IXunitTestCase test) =>
        test.TestMethod.TestClass.Class.ToRuntimeType().IsAssignableTo(typeof(IClassFixture<SamplePackage>));

    sealed class Executor(AssemblyName name, ISourceInformationProvider sources, IMessageSink diagnostics)
        : XunitTestFrameworkExecutor(name, sources, diagnostics)
    {
        protected override async void RunTestCases(
            IEnumerable<IXunitTestCase> tests, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            using var runner = new Runner(TestAssembly, tests, DiagnosticMessageSink, results, options);
            await runner.RunAsync();
        }
    }

    sealed class Runner(ITestAssembly assembly, IEnumerable<IXunitTestCase> tests, IMessageSink diagnostics, IMessageSink results,
        ITestFrameworkExecutionOptions options) : XunitTestAssemblyRunner(assembly, tests, diagnostics, results, options)
    {
        protected override async Task<RunSummary> RunTestCollectionsAsync(IMessageBus bus, CancellationTokenSource stop)
        {
            var summary = new RunSummary();
            foreach (var (collection, members) in OrderTestCollections().OrderByDescending(pair => pair.Item2.Any(PlaysSample)))
            {
                if (stop.IsCancellationRequested) break;
                if (!Claim(collection)) continue;
                NoteRunning(collection);
                summary.Aggregate(await RunTestCollectionAsync(bus, collection, members, stop));
            }
            return summary;
        }
    }
}
