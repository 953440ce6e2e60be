/*
 * Turns the sound banks below one content folder into zip files, which go into the pack as raw
 * files. Add reads all banks first, because the checks compare them with each other and with the
 * start bank that a setting names. Then it groups them by folder and zips each group with its
 * sounds. Faults in references are collected in the pack's errors and don't stop the zipping; only
 * a bank that can't be parsed does.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace Packer;

/// <summary>Each folder of <c>soundbanks/</c> becomes a package with its banks and the sounds that these name.</summary>
static class SoundPackages
{
    /// <summary>The folder of the sound packages in the app package.</summary>
    public const string Folder = "Sound/";

    sealed record Bank(string File, string Folder, BankFile Content);

    [PackStep]
    static void Add(Pack pack)
    {
        var banks = pack.Source.Files("soundbanks")
            .Where(static file => file.EndsWith(BankFile.Ending, StringComparison.Ordinal))
            .Select(file => ReadBank(file, pack.Errors))
            .ToArray();
        // Stops after an unreadable bank, or every reference into it would be reported too.
        if (Array.Exists(banks, static bank => bank.Content is null)) return;
        var initName = pack.Settings.Get("sound.bank");
        // Without a bank of that name a new BankFile stands in, so the checks below still run.
        var init = Array.Find(banks, bank => Path.GetFileNameWithoutExtension(bank.File) == initName)?.Content ?? new();
        var events = new Dictionary<BankName, Bank>();
        foreach (var bank in banks)
        {
            foreach (var (name, reason) in Faults(bank, init)) Report(name, reason);
            // An event's name must be unique across the banks of all folders. The first bank keeps
            // the name, and each later one is reported with the first one's file.
            foreach (var name in bank.Content.Events.Keys)
                if (!events.TryAdd(name, bank)) Report(name, $"{events[name].File} has an event \"{name}\" too");

            void Report(BankName name, string reason) => pack.Errors.Add(bank.File, bank.Content.LineOf(name), reason);
        }
        // The banks in soundbanks/town, for example, become Sound/town.pck.
        foreach (var folder in banks.GroupBy(static bank => bank.Folder))
            pack.AddRawFile($"{Folder}{Path.GetFileName(folder.Key)}.pck", Zip(folder.Key, folder));
    }

    /// <summary>The content is null if the bank's JSON can't be parsed.</summary>
    static Bank ReadBank(string file, PackErrors errors)
    {
        var content = BankFile.Read(File.ReadAllBytes(file), (line, reason) => errors.Add(file, line, reason));
        return new(file, Path.GetDirectoryName(file)!, content!);
    }

    /// <summary>Checks a bank's references: to its sound files, and to the parameters, states and buses of the start bank.</summary>
    static IEnumerable<(BankName At, string Reason)> Faults(Bank bank, BankFile init)
    {
        var content = bank.Content;
        foreach (var (name, sound) in content.Sounds)
        {
            if (sound.Bus is { } bus && !init.Buses.ContainsKey(bus)) yield return (bus, $"there is no bus \"{bus}\"");
            // Sounds are looked up relative to the bank's own folder. An empty file name is passed
            // over here.
            if (sound.File.Text is { Length: > 0 } && WhyUnplayable($"{bank.Folder}/{sound.File}") is { } reason)
                yield return (sound.File, $"\"{sound.File}\": {reason}");
        }
        // Only the start bank may define parameters, states and buses, because the references of
        // all banks are looked up there.
        if (content != init)
            foreach (var name in content.Parameters.Keys.Concat(content.States.Keys).Concat(content.Buses.Keys))
                yield return (name, $"\"{name}\" belongs into the bank that the setting \"sound.bank\" names");
        foreach (var bus in content.Buses.Values)
        {
            foreach (var name in bus.By.Keys)
                if (!init.Parameters.ContainsKey(name)) yield return (name, $"there is no parameter \"{name}\"");
            // A state is referred to by its group and name: "weather/rain" matches the state
            // "rain" in the group "weather".
            foreach (var name in bus.In.Keys)
                if (!init.States.Any(group => group.Value.Any(state => name == $"{group.Key}/{state}")))
                    yield return (name, $"there is no state \"{name}\"");
        }
    }

    /// <summary>
    /// Returns null for a playable file. The check signals a bad one by InvalidDataException, whose
    /// message becomes the reason; other exceptions pass through.
    /// </summary>
    static string? WhyUnplayable(string file)
    {
        if (!File.Exists(file)) return "there is no such file in the bank's folder";
        try
        {
            AudioClip.Check(File.ReadAllBytes(file));
            return null;
        }
        catch (InvalidDataException e) { return e.Message; }
    }

    static byte[] Zip(string folder, IEnumerable<Bank> banks)
    {
        var package = new PackageFiles();
        foreach (var bank in banks) package.Add(Path.GetFileName(bank.File), File.ReadAllBytes(bank.File));
        // Banks of one folder may share a sound, which must be packed only once.
        var sounds = banks.SelectMany(static bank => bank.Content.Sounds.Values).Select(static sound => sound.File.Text).Distinct();
        // Skips missing files, which Faults has reported, and empty names, for which the path is
        // just the folder.
        foreach (var name in sounds.Where(name => File.Exists($"{folder}/{name}")))
            package.Add(name, File.ReadAllBytes($"{folder}/{name}"));
        return package.Zip().ToArray();
    }
}
