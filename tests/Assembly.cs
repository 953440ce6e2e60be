// One process plays one game at a time.
[assembly: Xunit.CollectionBehavior(DisableTestParallelization = true)]
[assembly: Xunit.TestFramework("Tests.SharedRun", "Tests")]
