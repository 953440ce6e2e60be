/*
 * Packs a source folder into a package with its update, and reports by exit code: 0 when written,
 * 1 for content or file errors, 2 for wrong arguments.
 */
using System;
using System.IO;
using Packer;

if (args is not ["--source", var source, "--out", var output])
{
    Console.Error.WriteLine("usage: packer --source FOLDER --out PACKAGE");
    return 2;
}
try
{
    var files = Pack.Run(new PackOptions(source, output)
    {
        WithUpdate = true,
        Warn = warning => Console.Error.WriteLine($"warning: {warning}"),
    });
    Console.WriteLine($"{output}: {files.Count} files, {new FileInfo(output).Length:N0} bytes");
    return 0;
}
catch (Exception e) when (e is PackException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
