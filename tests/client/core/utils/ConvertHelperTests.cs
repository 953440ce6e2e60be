/*
 * Pins down how table cells, which may be null, text or numbers, become numbers, texts, lists and
 * dates. The tests call the static methods of ConvertHelper directly and share no state. Much of
 * what they fix lies at the borders: which input gives a default, which is clamped and which
 * raises.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Xunit;
using static KZ.ConvertHelper;

namespace Tests;

public class ConvertHelperTests
{
    /// <summary>
    /// An absent cell gives -1 even though 0 is passed along. Fractions are cut toward zero and
    /// values outside the range of int are clamped. The double 2.9999999999999996 gives 3, as if
    /// first rounded to 15 digits, where a plain cast would give 2.
    /// </summary>
    [Theory]
    [InlineData(null, -1)]
    [InlineData("007", 7)]
    [InlineData("-999999999", -999_999_999)]
    [InlineData(" +12 ", 12)]
    [InlineData("1,200", 1200)]
    [InlineData("3.99", 3)]
    [InlineData("-3.99", -3)]
    [InlineData("1e3", 1000)]
    [InlineData("4294967297", int.MaxValue)]
    [InlineData("-1e20", int.MinValue)]
    [InlineData("NaN", 0)]
    [InlineData("Infinity", int.MaxValue)]
    [InlineData(7.9, 7)]
    [InlineData(2.9999999999999996, 3)]
    [InlineData(-5_000_000_000, int.MinValue)]
    public void A_cell_reads_as_a_whole_number(object? cell, int expected) => Assert.Equal(expected, AToI(cell, 0));

    [Fact]
    public void Other_types_take_their_default_for_an_absent_cell_only()
    {
        Assert.Equal((2.5f, 3.5, 4L, true, "x", "y"),
            (AToF(null, 2.5f), AToD(null, 3.5), AToL(null, 4), AToB(null, true), OToS(null, "x"), OToSTrim(null, "y")));
        Assert.Equal((7.9f, long.MaxValue, true, " a ", "a"),
            (AToF(7.9), AToL("9223372036854775807"), AToB(" tRUE "), OToS(" a "), OToSTrim("\t a\n")));
        // The flag picks the direction: false takes -2.5 down to -3, true takes 2.1 up to 3.
        Assert.Equal(["0.3", "0.3333333", "True", "-3", "3"],
            new[] { OToS(0.1 + 0.2), OToS(1f / 3), OToS(true), FToIntS(-2.5, false), FToIntS(2.1, true) });
    }

    [Fact]
    public void What_is_no_number_or_too_large_raises()
    {
        // An empty text is not an absent cell and raises. In the float conversion 9999999 still
        // passes, but 10000000 does not.
        Assert.All(new Func<object?>[]
        {
            () => AToI(""), () => AToI("-"), () => AToI("1-2"), () => AToI(true),
            () => AToL("1.0"), () => AToB("1"), () => AToIntArray("1,x"),
            () => ConvertArrayFromStringToFloatToInt(["2.5"]), () => ConvertArrayFromStringToFloatToInt(["10000000"]),
        }, read => Assert.Throws<FormatException>(read));
        // AToI clamps what a double can hold, such as -1e20, but 1e999 is too large even for a
        // double and raises.
        Assert.All(new Func<object?>[]
        {
            () => AToI("1e999"), () => AToD("-1e999"), () => AToF("1e39"), () => AToF(1e39),
            () => AToFloatArray("1|1e39"), () => AToL("9223372036854775808"),
        }, read => Assert.Throws<OverflowException>(read));
    }

    /// <summary>
    /// Only the digits 0 to 9 count, so a minus and the Arabic digit are skipped. Without digits
    /// the result is 0, not the 9 passed in, and 4294967297 wraps round to 1.
    /// </summary>
    [Theory]
    [InlineData("v1.2.10", 1210)]
    [InlineData("-5", 5)]
    [InlineData("none ٣", 0)]
    [InlineData("4294967297", 1)]
    public void A_version_is_its_digits(string text, int expected) => Assert.Equal(expected, UnsafeAToI(text, 9));

    [Fact]
    public void Lists_drop_their_empty_pieces()
    {
        Assert.Equal(["a", "b,c"], AToStrArray("a|b,c", true));
        Assert.Equal(["a", " b", "c"], AToStrArray("|a| b,,c", null));
        // A row holding just a comma is not empty itself and stays as an empty row, while the
        // empty pieces at the end are dropped.
        Assert.Equal([["1", "2"], [], ["3"]], AToStr2DArray("1,2|,|3||"));
        Assert.Equal(["a", "A"], AToStringHashSet("a|A,a"));
        Assert.Equal([1, -2], AToIntArray("1,,-2.5|")!);
        // With only the semicolon as separator, the comma is read as part of the number 1,200.
        Assert.Equal([1200, 3], AToIntArray("1,200;3", [';'])!);
        // The dash separates here, so the leading one is no minus sign.
        Assert.Equal([1, 5, 7, 9], AToRangeArray("-1-5|7-9")!);
        Assert.Equal([0.5f, 2], AToFloatArray("0.5|2")!);
        // A text without pieces gives null, not an empty array, so callers must check for it.
        Assert.All(new object?[] { AToIntArray(""), AToIntArray(",|"), AToRangeArray("-"), AToFloatArray("|") }, Assert.Null);
    }

    [Fact]
    public void Records_convert_cell_by_cell()
    {
        Assert.Equal([2, 2, 9_999_999], ConvertArrayFromStringToFloatToInt(["2", "2.0", "9999999"]));
        Assert.Equal([1, -1], ConvertArrayListToIntArray(new ArrayList { 1.5, null }));
        Assert.Equal([1.5f, -1], ConvertArrayListToFloatArray(new ArrayList { "1.5", null }));
        Assert.Equal(new Dictionary<int, int> { [1] = -1, [2] = 3 }, ConvertHashtableToDictionary(new() { ["1"] = null, [2.5] = "3" }));
        // Both keys become 1, and the second is refused instead of replacing the first.
        Assert.Throws<ArgumentException>(() => ConvertHashtableToDictionary(new() { ["1"] = 1, ["1.5"] = 2 }));
    }

    [Fact]
    public void Dates_go_there_and_back_by_their_own_clock()
    {
        var date = new DateTime(2019, 3, 7, 8, 5, 9, DateTimeKind.Local);
        Assert.Equal("2019-03-07T08:05:09", ConvertDateToString(date));
        Assert.Equal(date, ConvertToDateTime("2019-03-07T08:05:09"));
        // The timestamp is the clock reading counted as if it were UTC, so the result does not
        // depend on the machine's time zone.
        Assert.Equal(date, ConvertTimestampToDateTime(1551945909));
        // Halves go to the even second: 909.5 rises to 910 and 910.5 falls to 910.
        Assert.Equal((1551945910, 1551945910),
            (ConvertDateTimeToTimestamp(date.AddSeconds(0.5)), ConvertDateTimeToTimestamp(date.AddSeconds(1.5))));
    }
}
