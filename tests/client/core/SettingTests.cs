/*
 * Settings are loaded through SettingManager from files packed into a game that ZippedGame
 * launches, as JSON or as binary records. The tests follow one setting through its default, its
 * changes, its saving and its next reading, then look at unreadable files and at overlapping build
 * paths. Told turns the search paths into one string for comparison. Each launch stands for one
 * run, so saved bytes are carried over by hand from one to the next.
 */
using System;
using System.Collections.Generic;
using System.Runtime.Serialization;
using System.Text.Json;
using Veltra.Framework;
using Xunit;

namespace Tests;

public class SettingTests
{
    const string File = "VeltraSetting/VeltraSetting";

    /// <summary>
    /// A setting type that the manager does not know, used to show that it is refused.
    /// </summary>
    sealed class Stranger : ISetting
    {
        public void Initialize() { }
    }

    static string Told(VeltraSetting setting)
    {
        // The list is built from the current paths only on this call, so it has to be repeated
        // after a change.
        setting.InitAllSearchPaths();
        return string.Join(' ', setting.GetAllSearchPaths()!);
    }

    [Fact]
    public void Without_a_file_there_is_one_default_that_notices_its_changes()
    {
        using var game = ZippedGame.Launched();
        Assert.Same(SettingManager.Get<VeltraSetting>(), SettingManager.Get<VeltraSetting>());
        // Saving a setting that nobody has changed must not create a file.
        SettingManager.Save(SettingManager.Get<VeltraSetting>());
        Assert.False(VFileSystem.Exists(File));
        Action<VeltraSetting>[] changes = [s => s.GetSearchPaths().Add("a"), s => s.luaConfigPath = "a", s => s.luaThriftPath = "a"];
        Assert.All(changes, change =>
        {
            var setting = SettingManager.New<VeltraSetting>();
            // New replaces the instance that Get returns, so each change starts from a clean one.
            // Adding to the list of search paths must mark its setting as well.
            Assert.Equal((setting, false), (SettingManager.Get<VeltraSetting>(), SettingManager.IsDirty(setting)));
            change(setting);
            Assert.True(SettingManager.IsDirty(setting));
        });
        Assert.Contains(nameof(Stranger), Assert.Throws<VeltraException>(SettingManager.Get<Stranger>).Message);
        Assert.Throws<VeltraException>(() => SettingManager.SetDirty(new Stranger()));
    }

    [Fact]
    public void A_binary_setting_is_read_and_saved_as_one_that_the_next_run_reads()
    {
        // The empty and the null entry add no path, and "Game/?.lua" is told as "Game". The
        // handler's unknown type does no harm here, and the setting's type is accepted under
        // another namespace.
        var paths = new BinaryRecord("ObservableList",
            ("_list", BinaryRecord.List("Game/?.lua", "", null)),
            ("onChanged", new BinaryRecord("Some.Handler")));
        var record = new BinaryRecord("Tools.VeltraSetting",
            ("_luaSearchPaths", paths), ("_luaConfigPath", "Config/?.lua"), ("_luaThriftPath", null));
        byte[] bytes = record.Bytes();
        using (ZippedGame.Launched((File, bytes)))
        {
            var setting = SettingManager.Get<VeltraSetting>();
            Assert.Equal(("Game Config", false), (Told(setting), SettingManager.IsDirty(setting)));
            setting.luaThriftPath = "Messages";
            SettingManager.Save(setting);
            // The bytes have to be read while this run is still alive, because the next one is
            // launched only from what it is given.
            bytes = VFileSystem.ReadAllBytes(File);
        }
        using (ZippedGame.Launched((File, bytes))) Assert.Equal("Game Config Messages", Told(SettingManager.Get<VeltraSetting>()));
    }

    /// <summary>
    /// Empty content and a number in the place of the list fail as JSON. The two binary records
    /// name real system types, one as the setting itself and one inside it, and neither is
    /// accepted.
    /// </summary>
    public static TheoryData<byte[], Type> Unreadable => new()
    {
        { [], typeof(JsonException) },
        { [.. """{"_luaSearchPaths": 5}"""u8], typeof(JsonException) },
        { new BinaryRecord("System.Diagnostics.Process").Bytes(), typeof(SerializationException) },
        {
            new BinaryRecord("VeltraSetting", ("_luaSearchPaths", new BinaryRecord("System.IO.FileInfo"))).Bytes(),
            typeof(SerializationException)
        },
    };

    [Theory]
    [MemberData(nameof(Unreadable))]
    public void A_file_of_another_shape_is_the_callers_error(byte[] bytes, Type error)
    {
        using var game = ZippedGame.Launched((File, bytes));
        Assert.Throws(error, SettingManager.Get<VeltraSetting>);
    }

    [Fact]
    public void Build_folders_that_another_one_covers_are_dropped()
    {
        const string Setting = """{"m_listCustomExcludeBuildPath": ["a", "b", "c", "d", "e"]}""";
        using var game = ZippedGame.Launched(ZippedGame.Text("VeltraSetting/VFileSetting", Setting));
        var paths = SettingManager.Get<VFileSetting>().m_listCustomExcludeBuildPath;
        // Each assignment tidies the list at once and sets dropped entries to null, so the other
        // indices stay valid. "a/x" lies under "a", the second "a" is a duplicate, and "e/x" lies
        // under "e". "ab" stays, because a folder covers only what follows a slash.
        paths[1] = "a/x";
        paths[2] = "a";
        paths[3] = "ab";
        paths[0] = "e/x";
        Assert.Equal([null, null, null, "ab", "e"], paths);

        List<string?> list = ["a/b/c", "ab", "a", "ab", "a/b", "a"];
        // Called directly, the method removes entries instead of setting them to null: both paths
        // below "a" go, and one of each duplicate stays.
        VFileSetting._SimplifyPaths(list);
        Assert.Equal(["ab", "a"], list);
    }
}
