/*
 * Checks that the player's records reach their files after a change and come back from them, also
 * when a file is damaged or the disk fails. The constructor writes the configuration and equipment
 * tables that the records draw on, then a test changes a record through KZLocalData or Utils and
 * looks at the file or loads it afresh. Expected JSON is written with single quotes, which
 * WriteFile and AssertFile turn into double ones, so these texts cannot hold an apostrophe.
 */
using System.IO;
using System.Linq;
using System.Text.Json.Nodes;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public sealed class SaveTests : TableGame
{
    public SaveTests(BlankTables package) : base(package)
    {
        // The sum is above the range of a 32-bit integer, so a purse that narrowed it would fail
        // the coin tests.
        Write("SDConfig", "{'InitMoney': {'ConfigValue': '5000000000'}}");
        // Equipment 1 and 2 share part 2 and therefore displace each other, while 3 goes on part
        // 4.
        Write("SDEquip", "{'1': {'ID': 1, 'Part': 2}, '2': {'ID': 2, 'Part': 2}, '3': {'ID': 3, 'Part': 4}}");
    }

    static SDEquip Helmet => SDEquip.GetElement(1)!;
    static SDEquip Cap => SDEquip.GetElement(2)!;
    static SDEquip Boots => SDEquip.GetElement(3)!;

    [Fact]
    public void The_bag_saves_each_change_in_the_order_of_ids()
    {
        var bag = KZLocalData.bagItem;
        bag.RemoveFromBag(9, 1);
        // Even a removal that finds nothing writes the file, with a dictionary that is still null.
        AssertFile("LevelBag", "{'bagItemDic': null, 'sKey': 'LevelBag'}");
        bag.AddPropToBag(2001, 1);
        bag.AddEquipToBag(7, 2);
        bag.AddPropToBag(2001, 4);
        var read = KZLocalBagItem.Load("LevelBag");
        // Item 2001 was added first and in two goes, yet it comes after 7 and holds 1 + 4 = 5
        // pieces.
        Assert.Equal([(7, 2), (2001, 5)], read.GetBagItemsByType(KZItem.Type.EquipOrProp).Select(item => (item.ID, item.iCount)));
        Assert.Equal(7, Assert.Single(read.GetBagItemsByType(KZItem.Type.Equip)).ID);
        bag.RemoveFromBag(7, 2);
        bag.RemoveFromBag(2001, 2);
        // Taking both pieces of 7 drops its entry, and 2001 keeps 5 - 2 = 3.
        AssertFile("LevelBag", "{'bagItemDic': {'2001': {'ID': 2001, 'eType': 2, 'iCount': 3, 'bOnBody': false}}, 'sKey': 'LevelBag'}");
    }

    [Fact]
    public void A_part_of_the_body_wears_one_thing()
    {
        var body = KZLocalData.bodyEquip;
        Assert.Null(body.AddToBody(40, Helmet));
        Assert.Null(body.AddToBody(40, Boots));
        // AddToBody hands back what the new piece displaced, here the helmet from part 2. Null
        // means the part was free.
        Assert.Same(Helmet, body.AddToBody(40, Cap));
        // Neither this call nor the next takes the cap off: the helmet is no longer worn, and
        // character 41 wears nothing.
        body.RemoveFromBody(40, Helmet);
        body.RemoveFromBody(41, Cap);
        body.RemoveFromBody(40, Boots);
        AssertFile("LevelBodyEquip",
            "{'characterEquipDict': {'40': {'2': {'ID': 2, 'eType': 1, 'iCount': 1, 'bOnBody': true}}}, 'sKey': 'LevelBodyEquip'}");
        var read = KZLocalBodyEquip.Load("LevelBodyEquip");
        // With a character the lookup goes by body part, so asking for the helmet finds the cap.
        // With an id alone it goes by the item, and 1 is gone.
        Assert.Equal((2, 2, null), (read.GetBodyItem(40, Helmet)?.ID, read.GetBodyItem(2)?.ID, read.GetBodyItem(1)));
    }

    /// <summary>
    /// The delta is added to the starting 5,000,000,000. A sum below zero stops at 0, and one that
    /// would overflow stops at long.MaxValue instead of wrapping round.
    /// </summary>
    [Theory]
    [InlineData(1, 5_000_000_001)]
    [InlineData(long.MinValue, 0)]
    [InlineData(long.MaxValue, long.MaxValue)]
    public void Coins_stay_within_their_bounds(long delta, long expected)
    {
        KZLocalData.bagCurrency.AddCoin(delta);
        Assert.Equal(expected, KZLocalBagCurrency.Load("LevelBagCurrency").lCoin);
    }

    [Theory]
    [InlineData("{}")]
    [InlineData("{'InitMoney': {'ConfigValue': 'plenty'}}")]
    public void Without_a_starting_sum_the_purse_is_empty(string config)
    {
        // Replaces the table from the constructor and must come before the purse is first read,
        // which is when the starting sum is needed.
        Write("SDConfig", config);
        Assert.Equal(0, KZLocalData.bagCurrency.lCoin);
        Assert.Single(Logged(LogKind.Error), line => line.Contains("InitMoney"));
    }

    [Fact]
    public void The_party_comes_back_as_it_was_and_keeps_its_ids()
    {
        const string Party = """
            {'sKey': 'LevelCharData', 'charMaps': {'10007': {
             'attrMap': {'1': 0.1, '2': 'NaN', '3': '-Infinity'}, 'lSkillList': [], 'lAllDomainList': ['b', 'a'],
             'name': '小明', 'isMainHero': true, 'mainHeroType': 2, 'sdCharacterID': 40, 'iPos': 3, 'nInstId': 10007}}}
            """;
        // The file begins with a byte order mark and names a foreign key. Loading must accept
        // both, and the save below writes the record's own key again.
        WriteFile("LevelCharData", "\uFEFF" + Party.Replace("LevelCharData", "another key"));
        Assert.Equal([0.1f, float.NaN, float.NegativeInfinity], KZLocalData.characters.charMaps[10007].attrMap.Values);
        // A loaded character holds id 10007, so the counter goes on from there and not from its
        // usual first id, 10001.
        Assert.Equal(10008, Utils.GenerateNextID());
        Assert.True(KZLocalData.characters.Save());
        AssertFile("LevelCharData", Party);
    }

    [Fact]
    public void Clearing_leaves_the_files()
    {
        // Put straight into the dictionary, without a call to Save, unlike the changes below,
        // which go through methods of the records.
        KZLocalData.characters.charMaps[1] = new();
        KZLocalData.bagItem.AddPropToBag(1, 1);
        KZLocalData.bodyEquip.AddToBody(1, Cap);
        KZLocalData.bagCurrency.AddCoin(1);
        KZLocalData.altarComb.UnlockComb(12);
        KZLocalData.ClearAll();
        Assert.Equal((0, null, null, 5_000_000_000, false), (KZLocalData.characters.charMaps.Count, KZLocalData.bagItem.GetBagItemById(1),
            KZLocalData.bodyEquip.GetBodyItem(2), KZLocalData.bagCurrency.lCoin, KZLocalData.altarComb.Contains(12)));
        // ClearAll resets the records in memory only, so a fresh load still finds the comb that
        // was unlocked before it.
        Assert.True(KZLocalAltarComb.Load("LevelAltarComb").Contains(12));
    }

    [Fact]
    public void A_blocked_player_is_listed_and_saved_once()
    {
        Utils.AddToChatBlackList("7", "Hat", "Wren");
        Utils.AddToChatBlackList("8", "Oar", "Bram");
        // The argument is a position in the list, not a player's id, so 1 removes the second
        // entry, player 8.
        Utils.RemoveFromBlackList(1);
        AssertFile("ChatBlackList", "{'mBlackList': [{'id': '7', 'name': 'Wren', 'headIcon': 'Hat'}], 'sKey': 'ChatBlackList'}");
        // With the file gone, a needless save would show by creating it again. A known id and
        // positions outside the list must change nothing, so the first name, Wren, stays too.
        File.Delete(FileOf("ChatBlackList"));
        Utils.AddToChatBlackList("7", "Mask", "Isa");
        Utils.RemoveFromBlackList(-1);
        Utils.RemoveFromBlackList(1);
        Assert.Equal("Wren", Assert.Single(Utils.GetBlackListInfoList()).name);
        Assert.False(File.Exists(FileOf("ChatBlackList")));
    }

    /// <summary>
    /// The texts are empty, null, of the wrong shape, cut short, wrongly typed or filled with null
    /// entries. The cut one begins with a readable lCoin of 1, which must not survive: the purse
    /// starts from the configured sum.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[1]")]
    [InlineData("{'lCoin': 1, 'bagItemDic': {'1': {'ID")]
    [InlineData("{'lCoin': 'x', 'bagItemDic': {'x': {}}, 'charMaps': null}")]
    [InlineData("{'bagItemDic': {'1': null}, 'charMaps': {'1': null}, 'mBlackList': [null]}")]
    public void A_damaged_file_gives_a_new_record_and_is_replaced(string content)
    {
        // Each text goes into four files at once, so one case can hold broken fields of several
        // records.
        foreach (string key in new[] { "LevelCharData", "LevelBag", "LevelBagCurrency", "ChatBlackList" }) WriteFile(key, content);
        Assert.Equal((0, null, 5_000_000_000),
            (KZLocalData.characters.charMaps.Count, KZLocalData.bagItem.bagItemDic, KZLocalData.bagCurrency.lCoin));
        Assert.Empty(Utils.GetBlackListInfoList());
        KZLocalData.bagCurrency.AddCoin(1);
        AssertFile("LevelBagCurrency", "{'lCoin': 5000000001, 'sKey': 'LevelBagCurrency'}");
    }

    /// <summary>
    /// Wherever the disk stops, after 0, 1 or 2 changes, Save answers false, logs once and leaves
    /// "old" readable.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_failed_save_leaves_the_old_file(int changesUntilFailure)
    {
        var id = new KZLocalId { deviceId = "old" };
        Assert.True(id.Save("id"));
        Disk.Current = new StoppedDisk(changesUntilFailure);
        id.deviceId = "new";
        Assert.False(id.Save("id"));
        Assert.Equal("old", KZLocalId.Load("id").deviceId);
        Assert.Single(Logged(LogKind.Log), line => line.Contains("The disk was stopped"));
    }

    [Fact]
    public void Numbers_are_saved_as_texts_and_bytes_as_they_are()
    {
        Assert.True(KZSerializeManager.Serialize(-12, "number") && KZSerializeManager.Serialize(new byte[] { 0, 255 }, "bytes"));
        AssertFile("number", "'-12'");
        // The tuple is evaluated from left to right, so number is already filled when it is
        // compared.
        Assert.Equal((true, -12, false),
            (KZSerializeManager.Deserialize("number", out int number), number, KZSerializeManager.Deserialize("bytes", out _)));
        Assert.Equal([0, 255], KZSerializeManager.Deserialize("bytes")!);
        // A record saved without a key and a null object are both refused with false rather than
        // an exception.
        Assert.False(new KZLocalId().Save() || KZSerializeManager.Serialize((object?)null, "nothing"));
    }

    static string FileOf(string key) => $"{Application.PersistentPath}/dev/1000000001/{key}.vesperlite";

    static void WriteFile(string key, string json) => WholeFile.Write(FileOf(key), json.Replace('\'', '"'));

    static void AssertFile(string key, string json)
    {
        string saved = File.ReadAllText(FileOf(key));
        // DeepEquals ignores the order of properties but not that of array elements. The saved
        // text is the message when the test fails.
        Assert.True(JsonNode.DeepEquals(JsonNode.Parse(json.Replace('\'', '"')), JsonNode.Parse(saved)), saved);
    }
}
