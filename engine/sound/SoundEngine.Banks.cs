using System;
using System.Collections.Generic;
using System.IO;

namespace Engine;

public static partial class SoundEngine
{
    /// <summary>In the order of their first load. A bank is read from the last package that has it.</summary>
    static readonly List<SoundPackage> s_packages = [];
    static readonly List<SoundBank> s_banks = [];
    static SoundBank? s_initBank;
    static int s_lastPackage;

    /// <summary>
    /// Opens a package by its file name: an update's copy, or else the app package's. Loading it again reopens it under its old
    /// id and place in the order; if that fails, the one that was open stays.
    /// </summary>
    public static int LoadPackage(string file, out int id) => LoadPackage(file, UpdateFolder, out id);

    static string UpdateFolder => SafePath.Inside(Application.PersistentPath, Settings.Get("sound.updates")) ?? "";

    static int LoadPackage(string file, string updates, out int id)
    {
        id = 0;
        if (!s_isOn) return SoundResult.Off;
        var path = file;
        try
        {
            if (SoundPackage.Locate(file, updates) is not { } found)
            {
                Log.Error($"There is no sound package \"{file}\", neither below {updates} nor in the app package");
                return SoundResult.NotFound;
            }
            path = found;
            var place = s_packages.FindIndex(p => p.Name.Equals(file, SoundPackage.AnyCase));
            var package = new SoundPackage(place < 0 ? s_lastPackage + 1 : s_packages[place].Id, file, path);
            package.Check();
            if (place < 0) s_packages.Add(package);
            else s_packages[place] = package;
            id = package.Id;
            s_lastPackage = Math.Max(s_lastPackage, id);
            return SoundResult.Success;
        }
        catch (Exception e) when (IsFileFault(e))
        {
            Log.Error($"{path}: {e.Message}");
            return SoundResult.BrokenFile;
        }
    }

    /// <summary>Closes a package. Banks that were loaded from it stay loaded.</summary>
    public static int UnloadPackage(int id) =>
        !s_isOn ? SoundResult.Off : s_packages.RemoveAll(p => p.Id == id) > 0 ? SoundResult.Success : SoundResult.NotFound;

    /// <summary>Loads a bank and waits until its sounds are decoded. Loads are counted: each needs an <see cref="UnloadBank"/>.</summary>
    public static int LoadBank(string name)
    {
        var result = LoadBankAsync(name);
        if (result == SoundResult.Success) FindBank(name)!.WaitForSounds();
        return result;
    }

    /// <summary>The bank's events can be posted when this returns. Sounds that are not decoded yet begin a little later.</summary>
    public static int LoadBankAsync(string name)
    {
        if (!s_isOn) return SoundResult.Off;
        if (FindBank(name) is { } loaded)
        {
            loaded.Loads++;
            return SoundResult.Success;
        }
        var result = ReadBank(name, out var bank);
        if (bank is not null) s_banks.Add(bank);
        return result;
    }

    /// <summary>Undoes one load. The last unload stops the bank's sounds.</summary>
    public static int UnloadBank(string name)
    {
        if (!s_isOn) return SoundResult.Off;
        if (FindBank(name) is not { } bank) return SoundResult.NotFound;
        if (--bank.Loads == 0) Remove(bank);
        return SoundResult.Success;
    }

    /// <summary>
    /// Loads the bank with the parameters, states and buses, in place of the one before, which stays if this fails.
    /// Values that were set stay set. Doesn't wait for the bank's sounds to be decoded.
    /// </summary>
    public static int LoadInitBank()
    {
        if (!s_isOn) return SoundResult.Off;
        var name = Settings.Get("sound.bank");
        var result = ReadBank(name, out var bank);
        if (bank is null) return result;
        if (FindBank(name) is { } old)
        {
            bank.Loads = old.Loads;
            Remove(old);
        }
        s_banks.Add(bank);
        s_initBank = bank;
        TurnVolumes(isState: false);
        return result;
    }

    static void Remove(SoundBank bank)
    {
        foreach (var played in s_playing)
            if (played.Sound.Bank == bank) played.Voice.Stop();
        s_banks.Remove(bank);
    }

    static SoundBank? FindBank(string name) => s_banks.Find(b => b.Name.Equals(name, SoundPackage.AnyCase));

    static int ReadBank(string name, out SoundBank? bank)
    {
        bank = null;
        var entry = name + BankFile.Ending;
        for (var i = s_packages.Count - 1; i >= 0; i--)
        {
            var package = s_packages[i];
            try
            {
                if (!package.Has(entry)) continue;
                var isWhole = true;
                var file = BankFile.Read(package.Read(entry), (line, reason) =>
                {
                    isWhole = false;
                    Log.Error($"{package.Path}: {entry}:{line}: {reason}");
                });
                if (!isWhole) return SoundResult.BrokenFile;
                bank = new(name, file!, package);
                return SoundResult.Success;
            }
            catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
            {
                // A downloaded package that has been deleted must not hide the banks of the others.
                s_packages.RemoveAt(i);
            }
            catch (Exception e) when (IsFileFault(e))
            {
                Log.Error($"{package.Path}: {entry}: {e.Message}");
                return SoundResult.BrokenFile;
            }
        }
        TellOnce($"No sound package has a bank \"{name}\"");
        return SoundResult.NotFound;
    }

    static bool IsFileFault(Exception e) => e is IOException or InvalidDataException or UnauthorizedAccessException;
}
