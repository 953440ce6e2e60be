/*
 * Finds the sample folder by climbing from the program's own folder to the nearest one that holds
 * Game.slnx.
 */
using System;
using System.IO;

namespace Bench;

/// <summary>Where the content of the sample game lies.</summary>
static class SampleFolder
{
    public static string Path { get; } = Find();

    static string Find()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(System.IO.Path.Combine(folder, "Game.slnx"))) folder = System.IO.Path.GetDirectoryName(folder)!;
        return System.IO.Path.Combine(folder, "sample");
    }
}
