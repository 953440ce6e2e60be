using System;

namespace Tests;

/// <summary>The test assembly as a program: some tests start it to run a part of theirs in a separate process.</summary>
static class Program
{
    static int Main(string[] args) => args switch
    {
        ["sound", var folder, var fault] => engine.sound.DevicePlay.Run(folder, fault == "stuck"),
        ["hostile"] => HostileScriptTests.Answer(),
        ["statics", var method, var package, var file] => Statics.Play(int.Parse(method), package, file),
        _ => throw new ArgumentException("This program serves the tests. They are started with ./test"),
    };
}
