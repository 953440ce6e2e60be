/*
 * Checks how StaticDataManager reads whole tables: their keys and order, faulty texts, and when a
 * text is read again. Write changes nothing but the bytes of the asset. A look-up loads a table
 * that isn't loaded yet and afterwards uses the loaded rows, so the order of Write, load or reset,
 * and look-up decides which text a test sees.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Packer;
using Xunit;

namespace Tests;

public sealed class TableTests(BlankTables package) : TableGame(package)
{
    /// <summary>
    /// Looks row 1 up by number, loading the table if need be. Null means that the table was
    /// refused or has no such row.
    /// </summary>
    static int? Screen1 => SDUIList.GetElement(1)?.ID;

    // The text of a table, its rows as "key=ID", and the number of warnings.
    [Theory]
    [InlineData("{'9':{'ID':1},' 2':{'ID':2},'+3':{'ID':3},'-4 ':{'ID':4}}", "9=1 2=2 3=3 -4=4", 0)]
    [InlineData("{'x':{},'1.5':{},'99999999999':{},'':{},'1':{'ID':1}}", "1=1", 0)]
    [InlineData("{'7':{'ID':1},'8':{'ID':2},'7':{'ID':3}}", "7=3 8=2", 1)]
    [InlineData("{'07':{'ID':1},'8':{'ID':2},'07':{'ID':3}}", "7=3 8=2", 1)]
    [InlineData("{}", "", 0)]
    public void Rows_keep_the_order_of_the_text_under_their_numbers(string text, string rows, int warnings)
    {
        // Keys are read as ints with optional blanks and sign, so " 2" is 2, while "1.5" and the
        // too large 99999999999 drop their rows silently. A repeated key keeps its first place but
        // takes the last row, with a warning.
        Write("SDUIList", text);
        Assert.Equal(rows, string.Join(' ', SDUIList.GetIntEleMap()!.Select(row => $"{row.Key}={((SDUIList)row.Value).ID}")));
        Assert.Equal((rows.Count('='), warnings), (SDUIList.GetElementCnt(), Logged(LogKind.Warning).Length));
        // A table with int keys gives an empty text map, not null.
        Assert.Empty(Manager.GetStrTable("SDUIList")!);
    }

    [Fact]
    public void Text_keys_count_letter_for_letter()
    {
        Write("SDDict", "{'b':{'CHS':'1'},'B':{'CHS':'2'},' b':{'CHS':'3'},'b':{'CHS':'4'}}");
        // Case and blanks matter in text keys, so three rows remain of four; the second "b"
        // replaces the first in its place.
        Assert.Equal(["b=4", "B=2", " b=3"], SDDict.GetStrEleMap()!.Select(row => $"{row.Key}={((SDDict)row.Value).CHS}"));
        Assert.Matches("SDDict.*\"b\"", Assert.Single(Logged(LogKind.Warning)));
        Assert.Null(SDDict.GetElement("c"));
    }

    /// <summary>
    /// The same key text twice is merely a warning, but "7" and "07" are two texts for one number
    /// and refuse the table. Cells are read even in a row whose key would be dropped, hence the
    /// fault in row "x". Row 1 is good in most cases and must be lost with the rest.
    /// </summary>
    public static TheoryData<string, string> Faults => new()
    {
        { "{'1':{},'7':{},'07':{}}", "same key" },
        { "{'1':{},'07':{},'7':{}}", "same key" },
        { "{'1':{},'x':{'ID':''}}", "row \"x\"" },
        { "{'1':{},'2':null}", "row \"2\"" },
        { "{'1':{},'2':[]}", "row \"2\"" },
        { "[{}]", "one object" },
        { "{'1':{},'2':{'ID':2", "Json" },
        { "{'1':{}", "Json" },
        { "{'1':{}} {}", "Json" },
        { "", "Json" },
        { "{'1':{'Note':" + new string('[', 900) + new string(']', 900) + "}}", "depth" },
    };

    [Theory]
    [MemberData(nameof(Faults))]
    public void A_fault_abandons_the_table_until_it_is_mended(string text, string reason)
    {
        Write("SDUIList", text);
        Assert.Null(Screen1);
        Assert.Null(SDUIList.GetIntEleMap());
        // Two errors for two look-ups: a refused table isn't remembered as loaded, so each look-up
        // tries again. That is also why the mended text below is found without a reload.
        Assert.Equal(2, Logged(LogKind.Error).Count(line => line.Contains("error when parse SDUIList") && line.Contains(reason)));

        Write("SDUIList", "{'1':{'ID':5}}");
        Assert.Equal(5, Screen1);
    }

    [Theory]
    [InlineData("SDStranger", "no such table")]
    [InlineData("SDBulletin", "no text asset")]
    public void A_table_needs_its_class_and_its_file(string table, string reason)
    {
        // The text is valid, so SDStranger can fail only for want of a class. SDBulletin has a
        // class but no asset in the package.
        Write("SDStranger", "{}");
        Assert.Null(Manager.GetStrTable(table));
        Assert.Contains(Logged(LogKind.Error), line => line.Contains("error when parse " + table) && line.Contains(reason));
    }

    [Fact]
    public void Without_the_table_list_all_keys_are_texts()
    {
        Write("SDTableList", "broken");
        Write("SDUIList", "{'1':{}}");
        // Drops what is loaded, so the broken list takes effect. With no list to say that SDUIList
        // has int keys, its row is filed under the text "1" and the look-up by number finds
        // nothing.
        Manager.ResetStaticData();
        Assert.Equal((null, 1), (Screen1, SDUIList.GetElementCnt()));
        Assert.NotNull(Manager.GetElementByStrId("SDUIList", "1"));
        Assert.Contains("error when parse SDTableList", Assert.Single(Logged(LogKind.Error)));
    }

    [Fact]
    public void Look_ups_follow_reloads_and_managers()
    {
        Assert.Equal(1, After(1, () => { }));
        // Counting rows uses the loaded table, so the 2 just written isn't seen.
        Assert.Equal(1, After(2, () => SDUIList.GetElementCnt()));
        Assert.Equal(3, After(3, () => Manager.ManualLoadTable("SDUIList")));
        Assert.Equal(4, After(4, Manager.ResetStaticData));

        var second = new SceneObject("Second");
        // A newly added manager takes over the look-ups and has nothing loaded, so it reads the 5.
        Assert.Equal(5, After(5, () => second.Add<StaticDataManager>()));
        second.Add<LastReader>();
        // The first manager takes over again with the 4 it had loaded, not the 6 now in the asset.
        Assert.Equal(4, After(6, () => SceneObject.DestroyNow(second)));

        SceneObject.DestroyNow(Manager);
        Assert.Throws<InvalidOperationException>(() => Screen1);

        static int? After(int written, Action step)
        {
            Write("SDUIList", $"{{'1':{{'ID':{written}}}}}");
            step();
            return Screen1;
        }
    }

    [Fact]
    public void The_bulk_load_takes_marked_tables_and_the_last_of_their_sheets()
    {
        Write("SDUIList", "{'1':{'ID':1}}");
        Write("SDStranger", "{'1':{'ID':2}}");
        // This is the row the manager itself holds, so the changes below reach the bulk load
        // without being written to the list's text.
        var listed = SDTableList.GetElement("SDUIList")!;
        listed.IsInitLoad = 1;
        listed.LinkedSheet = "SDStranger|SDBulletin";
        Manager.LoadLocalFromTableList();
        // The linked sheets are read as rows of SDUIList, and the last readable one wins:
        // SDStranger replaces ID 1 by 2, and the absent SDBulletin costs an error but leaves those
        // rows in place.
        Assert.Equal(2, Screen1);
        Assert.Contains("SDBulletin", Assert.Single(Logged(LogKind.Error), line => line.Contains("error when parse")));

        Manager.ManualLoadTable("SDStranger");
        Assert.Contains("error load table SDStranger", Logged(LogKind.Error));
    }

    [Fact]
    public void A_table_list_written_by_hand_is_refused()
    {
        using var content = new TemporaryContent { ["tables/bundle.txt"] = "tables", ["tables/SDTableList.txt"] = "{}" };
        Assert.Contains("made from the schema", Assert.Throws<PackException>(content.Pack).Message);
    }

    /// <summary>
    /// Looks a row up while its object is being destroyed. This must not tie later look-ups to the
    /// manager that goes with it.
    /// </summary>
    sealed class LastReader : ScriptComponent
    {
        protected override void DestroyStep() => _ = Screen1;
    }
}
