/*
 * Checks how the JSON text of a table cell becomes an int, float or string property, and how the
 * SDHelper functions read settings and units. Most cases go through Read, which writes a one-row
 * table, loads it and returns that row. Write replaces the bytes of a blank asset in place, so a
 * table's text has to fit into the 2000 bytes that BlankTables reserves.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public sealed class CellTests(BlankTables package) : TableGame(package)
{
    /// <summary>The text of a cell, and how it reads as int, float and text. Null means that the table can't be read.</summary>
    [Theory]
    [InlineData("null", -1, -1f, "")]
    [InlineData("7.9", 7, 7.9f, "7.9")]
    [InlineData("-2.9", -2, -2.9f, "-2.9")]
    [InlineData("1.0", 1, 1f, "1")]
    [InlineData("1e3", 1000, 1000f, "1000")]
    [InlineData("' 12 '", 12, 12f, "12")]
    [InlineData("'1,200'", 1200, 1200f, "1,200")]
    [InlineData("3000000000", int.MaxValue, 3e9f, "3000000000")]
    [InlineData("-3000000000", int.MinValue, -3e9f, "-3000000000")]
    [InlineData("123456789012345678", int.MaxValue, 123456789012345678f, "123456789012345678")]
    [InlineData("2.9999999999999996", 3, 3f, "3")]
    [InlineData("true", null, null, "True")]
    [InlineData("''", null, null, "")]
    [InlineData(@"'\t灯 \u0078\n'", null, null, "灯 x")]
    [InlineData("{}", null, null, null)]
    [InlineData("[1]", null, null, null)]
    public void A_cell_reads_as_its_column_asks(string cell, int? whole, float? number, string? text) =>
        Assert.Equal((whole, number, text),
            (Read("ID", cell)?.ID, Read("StayTime", cell)?.StayTime, Read("DynamicText", cell)?.DynamicText));

    [Fact]
    public void The_short_cut_for_plain_numbers_gives_what_the_converters_give()
    {
        var random = new Random(3);
        for (var i = 0; i < 3000; i++)
        {
            // Up to 17 digits, divided by a power of ten from 0 to 12 and negated in about a third
            // of the rounds, give whole numbers as well as long fractions.
            decimal digits = random.NextInt64((long)Math.Pow(10, random.Next(1, 18)));
            decimal value = digits / (decimal)Math.Pow(10, random.Next(13)) * (random.Next(3) == 0 ? -1 : 1);
            string cell = $"{value}";
            // The converters get what the cell holds as a number: "1200" becomes a long, "12.5" a
            // double.
            object boxed = long.TryParse(cell, out long whole) ? (object)whole : double.Parse(cell);
            Assert.Equal((cell, ConvertHelper.AToI(boxed, -1), ConvertHelper.AToF(boxed, -1)),
                (cell, Read("ID", cell)!.ID, Read("StayTime", cell)!.StayTime));
        }
    }

    [Theory]
    [InlineData("{}", -1, "", -1f)]
    [InlineData("{'StayTime':3,'DynamicText':'b','ID':1}", 1, "b", 3f)]
    [InlineData("{'id':5,'Note':{'ID':[6]},'StayTime':3}", -1, "", 3f)]
    [InlineData(@"{'\u0049D':1,'StayTime':2,'StayTime':3}", 1, "", 3f)]
    public void Cells_are_found_by_their_exact_names(string cells, int id, string text, float time)
    {
        // The text starts with a byte order mark, which must be skipped. Row 2 shows that the
        // reader leaves row 1 at the right place even after nested or unknown cells.
        Write("SDDynamicText", "\uFEFF{'1':" + cells + ",'2':{'ID':2}}");
        var row = SDDynamicText.GetElement(1)!;
        Assert.Equal((id, text, time, 2), (row.ID, row.DynamicText, row.StayTime, SDDynamicText.GetElement(2)!.ID));
    }

    [Fact]
    public void Every_table_of_the_schema_gives_its_row_back()
    {
        var lines = File.ReadLines(Path.Combine(SamplePackage.Source, "../client/tables/tables.schema"))
            .Where(line => line[0] != '#')
            .Select(line => line.Split(' '))
            .ToArray();
        // A schema line holds the table's name, the kind of its key and then its columns as
        // name:type. The totals of tables, int keys and columns have to be updated here when the
        // schema changes.
        Assert.Equal((153, 59, 1217), (lines.Length, lines.Count(words => words[1] == "int"), lines.Sum(words => words.Length - 2)));
        foreach (string[] words in lines.Where(words => words[0] is not ("SDTableList" or "SDBulletin")))
        {
            // The value depends on the column's position, so swapped columns are noticed: the
            // third is 2, 2.5 or "t2" depending on its type.
            var cells = words[2..].Select((column, i) =>
            {
                var parts = column.Split(':');
                return KeyValuePair.Create(parts[0], parts[1] switch { "int" => i, "float" => i + 0.5f, _ => (object)$"t{i}" });
            }).ToArray();
            Write(words[0], $"{{'4':{JsonSerializer.Serialize(cells.ToDictionary())}}}");

            var type = typeof(StaticDataBase).Assembly.GetType(words[0])!;
            object? Call(string method, params object?[] arguments) => type.GetMethod(method)!.Invoke(null, arguments);
            object? row = Call("GetElement", words[1] == "int" ? 4 : "4"), clone = Call("CloneOne", row);
            Assert.NotSame(row, clone);
            // The properties of the clone must match the schema in name, order, value and type; a
            // boxed int 2 doesn't equal a float 2.
            Assert.Equal(cells, type.GetProperties().Select(column => KeyValuePair.Create(column.Name, column.GetValue(clone)!)));
            // The map must hold the same instance that GetElement returned, so the row was read
            // once and not again.
            Assert.Same(row, Assert.Single(((IDictionary)Call(words[1] == "int" ? "GetIntEleMap" : "GetStrEleMap")!).Values));
        }
        Assert.Empty(Logged(LogKind.Error));
    }

    [Fact]
    public void Settings_read_like_cells_and_a_missing_one_as_nothing()
    {
        Write("SDConfig", "{'Speed':{'ConfigValue':12.7},'Blank':{}}");
        Assert.Equal((12, 12.7f, "12.7"), Setting("Speed"));
        Assert.Equal((0, 0f, ""), Setting("Other"));
        // A row that exists without a value differs from a missing row: its empty text can't be
        // turned into a number.
        Assert.Throws<FormatException>(() => Setting("Blank"));

        static (int, float, string) Setting(string key) =>
            (SDHelper.GetSDConfigValueInt(key), SDHelper.GetSDConfigValueFloat(key), SDHelper.GetSDConfigValueString(key));
    }

    [Fact]
    public void Units_turn_at_their_limits()
    {
        // Values from 10 up are taken as milliseconds, so 10 gives 0.01 while 9.99 stays as it is.
        Assert.Equal([9.99f, 0.01f, 1.5f, -1], new[] { 9.99f, 10, 1500, -1 }.Select(SDHelper.GetSDSeconds));
        // Values from 1 up are taken as ten-thousandths: 2500 gives 0.25.
        Assert.Equal([0.5f, 0.0001f, 0.25f], new[] { 0.5f, 1, 2500 }.Select(SDHelper.GetSDPercent));
        Assert.Equal(["29%", "12%", "-1%"], new[] { 0.29f, 0.129f, -0.015f }.Select(SDHelper.GetSDPercentStr));
        // Commas and bars both separate, and empty parts are dropped. Anything but three numbers
        // gives the zero vector.
        Assert.Equal([new(1, 2, 3), Vector3.Zero, Vector3.Zero, Vector3.Zero],
            new[] { "1,,2|3", "1,2", "1,2,3,4", "" }.Select(SDHelper.GetSDVector3));
        // Where keeps the texts that count as zero; "00", "0.00" and blanks alone don't.
        Assert.Equal([null, "", " 0 ", "0.0"], new[] { null, "", " 0 ", "0.0", "00", "0.00", "   " }.Where(SDHelper.GetSDIsZeroString));
        Assert.Equal((120f, 1.5f), (SDHelper.GetSDWorldHourToEngineSeconds(2), SDHelper.GetSDWorldMiniteToEngineSeconds(3) / 2));
    }

    /// <summary>
    /// The explicit load is needed because a table stays as first read, so a second call in the
    /// same test would see the old cell. Returns null if the table is refused.
    /// </summary>
    SDDynamicText? Read(string column, string cell)
    {
        Write("SDDynamicText", $"{{'1':{{'{column}':{cell}}}}}");
        Manager.ManualLoadTable("SDDynamicText");
        return SDDynamicText.GetElement(1);
    }
}
