using System.IO;
using System.Linq;
using System.Text.Json.Nodes;
using KZ;
using Xunit;

namespace Tests;

// The files on the device and those that should be there, read without the client's code.
public sealed partial class Road
{
    public string DataFolder => _device.Path;

    /// <summary>The names of the files in which the update differs from the app package.</summary>
    public string[] Changed => [.. ChangedFiles.Select(file => file.Name).Order()];

    Listed[] ChangedFiles => [.. Index("files.json").Except(Index("packaged.json"))];

    /// <summary>A path in the persistent folder.</summary>
    public string this[string name] => Path.Join(_device["files"], name);

    /// <summary>A file as the update service has it.</summary>
    public byte[] Served(string name) => File.ReadAllBytes(Path.Join(sample.Update, "Files", name));

    /// <summary>The names of the files that the client's database lists as downloaded.</summary>
    public string[] Recorded()
    {
        var database = this[HotUpdater2._HU2DOWNLOAD_DB];
        if (!File.Exists(database)) return [];
        return [.. Files(JsonNode.Parse(File.ReadAllText(database))!["packagesList"]!).Select(file => file.Name).Order()];
    }

    /// <summary>Fails unless exactly the files of the update are on the device, complete and listed in the database.</summary>
    public void AssertUpdated()
    {
        Assert.Equal(Changed, Recorded());
        Assert.Equal(ChangedFiles.Where(file => file.Folder == "_AB").Select(file => file.Name).Order(),
            Directory.GetFiles(this["_AB"]).Select(Path.GetFileName).Order());
        Assert.Empty(Directory.GetFiles(this[""], "*.temp", SearchOption.AllDirectories));
        // The store's index fits only the data files that were packed with it, changed or not.
        foreach (var file in ChangedFiles.Union(Index("files.json").Where(file => file.Folder == "ORBFS_FS_INDEX")))
            Assert.True(Served(file.Name).SequenceEqual(File.ReadAllBytes(this[$"{file.Folder}/{file.Name}"])),
                $"{file.Name} is not the update's");
        var sayings = File.ReadAllBytes(Path.Join(SamplePackage.Source, "update/packs/Almanac/sayings.txt"));
        Assert.Equal(sayings, File.ReadAllBytes(this["Almanac/sayings.txt"]));
    }

    Listed[] Index(string name) => Files(JsonNode.Parse(File.ReadAllText(Path.Join(sample.Update, name)))!);

    static Listed[] Files(JsonNode packages) =>
    [
        .. from package in packages.AsArray()
           from file in package!["nimboFileList"]!.AsArray()
           select new Listed((string?)package["filePackageDestDir"], (string)file!["NimBoFilePath"]!, (uint)file["NimboHash"]!),
    ];

    sealed record Listed(string? Folder, string Name, uint Hash);
}
