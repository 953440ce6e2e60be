/*
 * Checks the library modules that scripts can require, above all bitwise, longnumber and bpack, by
 * evaluating Lua expressions and comparing the results as text. Calls that should work are
 * compared with a full answer, and calls that should be refused are run under pcall and matched
 * against a reason. One test compares bytes packed by a script with those that the host's
 * ThriftProtocol writes for the same login message.
 */
using System;
using Message;
using Veltra.Framework.Network.Thrift;
using Xunit;

namespace Tests;

public class ScriptModuleTests
{
    /// <summary>
    /// The modules become globals so that a test row can name them directly. The parentheses around
    /// gsub drop its second result, the number of replacements.
    /// </summary>
    const string Modules = """
        bpack, long, bitwise = require "bpack", require "longnumber", require "bitwise"
        function hex(bytes) return (bytes:gsub(".", function(c) return ("%02X"):format(c:byte()) end)) end
        """;

    /// <summary>
    /// bitwise answers in unsigned 32 bits: bnot(0) is 4294967295, a logical shift by 32 gives 0,
    /// and a negative count shifts the other way. bpack writes big-endian and puts a four-byte
    /// length before a string, so 'a\0' becomes 00000002 6100. unpack returns the next position
    /// last: 14 bytes read from position 2 give 16. The row of 500 letters therefore expects 501
    /// results.
    /// </summary>
    [Theory]
    [InlineData("require('lpeg').match(require('lpeg').P 'a' ^ 1, 'aab')", "3")]
    [InlineData("require('bit').bnot(0), type(require('socket.core').gettime())", "-1, number")]
    [InlineData("require('cjson').encode { a = { 1, 2 } }, (require('cjson.safe').decode '{')", """{"a":[1,2]}, nil""")]
    [InlineData("bitwise.bnot(0), bitwise.band(-1, 0xF0000000, 0x90000001), bitwise.bor(2^31, 1), bitwise.bxor(2^32 - 1, 1)",
        "4294967295, 2415919104, 2147483649, 4294967294")]
    [InlineData("bitwise.lshift(3, 31), bitwise.lshift(1, 32), bitwise.rshift(-1, 0), bitwise.rshift(-1, 32), bitwise.rshift(1, -1)",
        "2147483648, 0, 4294967295, 0, 2")]
    [InlineData("bitwise.arshift(2^31, 1), bitwise.arshift(2^31, 40), bitwise.arshift(2^30, 40)", "3221225472, 4294967295, 0")]
    [InlineData("long.tostring(long.new(2^53) + 1), long.tostring(long.new(-2^53) - 1)", "9007199254740993, -9007199254740993")]
    [InlineData("long.new '9007199254740993' > long.new '9007199254740992', long.new '5' == 5", "true, true")]
    [InlineData("long.tostring(long.new '9223372036854775807' + 1), long.tostring(-2^63)", "-9223372036854775808, -9223372036854775808")]
    [InlineData("long.tostring(long.new '18446744073709551615'), long.tostring '9223372036854775808', long.halves '18446744073709551614'",
        "18446744073709551615, 9223372036854775808, 4294967295, 4294967294")]
    [InlineData("long.tostring(long.new(0x7FFFFFFF, -1)), long.tostring(long.new(0xFFFFFFFF, 0xFFFFFFFE)), long.halves(-2)",
        "9223372036854775807, -2, 4294967295, 4294967294")]
    [InlineData("hex(bpack.pack('bB hH iI', -128, 255, -2, 65535, -2^31, 2^32 - 1))", "80FFFFFEFFFF80000000FFFFFFFF")]
    [InlineData("hex(bpack.pack('lLd?s', long.new '-9007199254740993', '18446744073709551615', 1.5, true, 'a\\0'))",
        "FFDFFFFFFFFFFFFFFFFFFFFFFFFFFFFF3FF800000000000001000000026100")]
    [InlineData("bpack.unpack('bBhHiI', ('\\255'):rep(15), 2)", "-1, 255, -1, 65535, -1, 4294967295, 16")]
    [InlineData("bpack.unpack('lld?s', bpack.pack('lld?s', -7, '9007199254740993', -0.25, false, ''))",
        "-7, 9007199254740993LL, -0.25, false, , 30")]
    [InlineData("long.tostring((bpack.unpack('L', ('\\255'):rep(8))))", "18446744073709551615")]
    [InlineData("select('#', bpack.unpack(('b'):rep(500), ('x'):rep(500)))", "501")]
    public void A_module_answers(string call, string expected)
    {
        using var game = new ScriptGame().Start(Modules);
        Assert.Equal(expected, game.Eval("return " + call));
    }

    /// <summary>
    /// Numbers are refused when they don't fit and aren't cut down: 128 is one too many for 'b'.
    /// The length of a string is checked against the bytes left before it is read, so both a huge
    /// and a negative length end in an error.
    /// </summary>
    [Theory]
    [InlineData("long.new(2^63)", "doesn't fit")]
    [InlineData("long.new '18446744073709551616'", "doesn't fit")]
    [InlineData("long.new(2^32, 0)", "doesn't fit")]
    [InlineData("long.new '12x'", "not a whole number")]
    [InlineData("long.new(0 / 0)", "not a whole number")]
    [InlineData("bpack.pack('b', 128)", "doesn't fit")]
    [InlineData("bpack.pack('I', -1)", "doesn't fit")]
    [InlineData("bpack.pack('i?', 1)", "no value")]
    [InlineData("bpack.pack('x', 1)", "no letter")]
    [InlineData("bpack.unpack('i', 'abc')", "4 bytes wanted, 3 left")]
    [InlineData("bpack.unpack('s', '\\127\\255\\255\\255a')", "2147483647 bytes wanted")]
    [InlineData("bpack.unpack('s', '\\255\\255\\255\\255a')", "-1 bytes wanted")]
    [InlineData("bpack.unpack('b', 'a', 0)", "outside")]
    [InlineData("bpack.unpack('', 'a', 3)", "outside")]
    public void A_module_refuses(string call, string reason)
    {
        using var game = new ScriptGame().Start(Modules);
        // The call stands inside a function so that errors raised while its arguments are worked
        // out are caught by pcall too.
        Assert.Matches("^false, .*" + reason, game.Eval($"return pcall(function() {call} end)"));
    }

    [Fact]
    public void A_script_writes_the_body_of_a_login_as_the_host_does()
    {
        // Each field is a type byte, a two-byte id and a value: 0B is a string with its length
        // before it, 08 is a 32-bit integer, and 65 is 101 in hexadecimal. The closing 00 ends the
        // record.
        const string Body = "0B0001" + "000000026964" + "080002" + "00000065" + "0B0003" + "00000003312E30" + "00";
        var record = new ThriftProtocol();
        new CSLoginMsg("id", 101, "1.0").Write(record);
        Assert.Equal(Body, Convert.ToHexString(record.ToArray()));
        using var game = new ScriptGame().Start(Modules);
        Assert.Equal(Body, game.Eval("return hex(bpack.pack('bhs bhi bhs b', 11, 1, 'id', 8, 2, 101, 11, 3, '1.0', 0))"));
    }

    [Fact]
    public void The_openers_for_a_debugger_get_past_a_missing_library()
    {
        using var game = new ScriptGame().Start();
        // Encoding through mime.core afterwards shows that the opening went on to the end.
        ScriptGame.Host.OpenDebug();
        Assert.Equal("YWJj", game.Eval("return (require('mime.core').b64 'abc')"));
    }
}
