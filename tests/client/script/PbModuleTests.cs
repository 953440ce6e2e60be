/*
 * Tests the Lua module pb by running short scripts and comparing the text of their results. The
 * constructor loads two schemas: Compile turns the proto text into a descriptor set with
 * protobuf-net, Hex serialises it, and Load hands it to pb.load through the script's bytes
 * function. protobuf-net also serves as the second opinion on the wire format, through the class
 * Hero. The instance made for each test has its own ScriptGame, so options, hooks and cleared
 * types don't carry over. Results of a script are joined by ", " in the expected texts.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Text;
using Google.Protobuf.Reflection;
using ProtoBuf;
using Xunit;

namespace Tests;

public sealed class PbModuleTests : IDisposable
{
    /// <summary>
    /// The field numbers and types are baked into the hex strings of the tests. A key is number * 8
    /// + wire type, so in Small n is 08, chosen 10, mood 18, coins 20, word 2A, inner 32, list 3A
    /// and byId 42. Whoever changes a number here must change those texts, and for Hero the C#
    /// class too.
    /// </summary>
    const string Version3 = """
        syntax = "proto3";
        package game;
        message Hero {
          enum Mood { Calm = 0; Angry = 1; }
          int32 level = 1; sint32 debt = 2; uint32 gold = 3; int64 id = 4; sint64 offset = 5; uint64 seed = 6;
          fixed32 mask = 7; sfixed64 time = 8; float speed = 9; double weight = 10; bool alive = 11;
          string name = 12; bytes icon = 13; Mood mood = 14;
          repeated int32 slots = 15; repeated string tags = 16; repeated Hero pets = 17; map<string, int32> bag = 18;
        }
        message Small {
          int32 n = 1; optional int32 chosen = 2; Hero.Mood mood = 3;
          oneof gift { int32 coins = 4; string word = 5; }
          Small inner = 6; repeated sint32 list = 7; map<int64, Old> byId = 8;
        }
        message Old { }
        """;

    /// <summary>
    /// In proto2 a field knows whether it was set, and it may have a default. There is no package,
    /// so the names are just Plain and Preset. Preset.first has no default and falls back to the
    /// first value declared, Small, although that one's number is 3.
    /// </summary>
    const string Version2 = """
        syntax = "proto2";
        message Plain {
          required int32 n = 1; repeated int32 loose = 2; repeated int32 tight = 3 [packed = true];
          optional group Part = 4 { optional string word = 1; }
        }
        message Preset {
          enum Size { Small = 3; Large = 5; }
          optional sint32 debt = 1 [default = -7]; optional float far = 2 [default = inf]; optional string name = 3 [default = "Ann"];
          optional bytes raw = 4 [default = "a\001\377\n"]; optional bool on = 5 [default = true];
          optional Size size = 6 [default = Large]; optional Size first = 7; optional int64 id = 8 [default = -5000000000];
        }
        """;

    /// <summary>
    /// hex and bytes turn binary into text and back, and bytes ignores spaces. The outer
    /// parentheses drop the count that gsub returns as its second result. show sorts the parts,
    /// because pairs has no fixed order and the tests compare text.
    /// </summary>
    const string Script = """
        pb = require "pb"
        function hex(bytes) return (bytes:gsub(".", function(c) return ("%02X"):format(c:byte()) end)) end
        function bytes(hex) return (hex:gsub(" ", ""):gsub("..", function(h) return string.char(tonumber(h, 16)) end)) end
        function show(value)
          if type(value) ~= "table" then return tostring(value) end
          local parts = {}
          for key, item in pairs(value) do parts[#parts + 1] = key .. "=" .. show(item) end
          table.sort(parts)
          return "{" .. table.concat(parts, " ") .. "}"
        end
        """;

    /// <summary>
    /// The same record as game.Hero, described for the other library. ZigZag corresponds to sint32
    /// and sint64, FixedSize to fixed32 and sfixed64. Mood can be an int because an enum is written
    /// as a plain varint. Numbers and formats must match the schema, or the comparison of bytes
    /// fails.
    /// </summary>
    [ProtoContract]
    sealed class Hero
    {
        [ProtoMember(1)] public int Level;
        [ProtoMember(2, DataFormat = DataFormat.ZigZag)] public int Debt;
        [ProtoMember(3)] public uint Gold;
        [ProtoMember(4)] public long Id;
        [ProtoMember(5, DataFormat = DataFormat.ZigZag)] public long Offset;
        [ProtoMember(6)] public ulong Seed;
        [ProtoMember(7, DataFormat = DataFormat.FixedSize)] public uint Mask;
        [ProtoMember(8, DataFormat = DataFormat.FixedSize)] public long Time;
        [ProtoMember(9)] public float Speed;
        [ProtoMember(10)] public double Weight;
        [ProtoMember(11)] public bool Alive;
        [ProtoMember(12)] public string? Name;
        [ProtoMember(13)] public byte[]? Icon;
        [ProtoMember(14)] public int Mood;
        [ProtoMember(15, IsPacked = true)] public int[]? Slots;
        [ProtoMember(16)] public string[]? Tags;
        [ProtoMember(17)] public Hero[]? Pets;
        [ProtoMember(18)] public Dictionary<string, int>? Bag;
    }

    /// <summary>
    /// Field initialisers run before the constructor's body, so the script's functions exist when
    /// Load calls bytes.
    /// </summary>
    readonly ScriptGame _game = new ScriptGame().Start(Script);

    public PbModuleTests()
    {
        Load(Compile(Version3));
        Load(Compile(Version2));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_kind_of_field_is_read_and_written_as_another_library_does_it()
    {
        // Many values sit at the edges: extremes of their types, 2^53 + 1, which a double can't
        // hold, a letter of two bytes, an empty string inside a list, and a name of 200 bytes,
        // whose length needs two bytes.
        var hex = Hex(new Hero
        {
            Level = -1, Debt = int.MinValue, Gold = uint.MaxValue,
            Id = (1L << 53) + 1, Offset = long.MinValue, Seed = ulong.MaxValue, Mask = 1u << 31, Time = -5,
            Speed = 1.5f, Weight = 0.1, Alive = true, Name = "Zoë", Icon = [65], Mood = 1, Slots = [1, -1, 300], Tags = ["", "b"],
            Pets = [new() { Name = new('x', 200) }], Bag = new() { ["key"] = 2 },
        });
        _game.Eval($"hero = pb.decode('game.Hero', bytes '{hex}')");
        // Equal bytes mean that fields are written in the order of their numbers, and that
        // defaults filled in by decoding, such as the pet's level 0, are left out again.
        Assert.Equal(hex, _game.Eval("return hex(pb.encode('game.Hero', hero))"));
        Assert.Equal("200, 0, Calm, false, 0",
            _game.Eval("local pet = hero.pets[1] return #pet.name, pet.level, pet.mood, pet.alive, #pet.icon"));
        // Large 64-bit integers come as LuaJIT's own 64-bit values, printed with LL or ULL, while
        // the -5 in an sfixed64 is a plain number. The pets are removed first to keep the text
        // short.
        Assert.Equal(
            "{alive=true bag={key=2} debt=-2147483648 gold=4294967295 icon=A id=9007199254740993LL level=-1 mask=2147483648 "
            + "mood=Angry name=Zoë offset=-9223372036854775808LL seed=18446744073709551615ULL "
            + "slots={1=1 2=-1 3=300} speed=1.5 tags={1= 2=b} time=-5 weight=0.1}",
            _game.Eval("hero.pets = nil return show(hero)"));
    }

    /// <summary>
    /// The hex is what encode must give, the last text what decode makes of it. Fields that don't
    /// track being set are left out at their default, while chosen = 0 and coins = 0 are written as
    /// 1000 and 2000, because there a zero differs from nothing. A mood of 7 has no name and comes
    /// back as a number. The map key 9007199254740993 is given and returned as text. If coins and
    /// word are both set, both are written and the later one wins on reading. A group is enclosed
    /// by 23 and 24, field 4 with wire types 3 and 4.
    /// </summary>
    [Theory]
    [InlineData("game.Small", "{ n = 0, mood = 'Calm', list = {}, stray = 1 }", "", "{byId={} list={} mood=Calm n=0}")]
    [InlineData("game.Small", "{ chosen = 0, mood = 7, coins = 0 }", "100018072000",
        "{byId={} chosen=0 coins=0 gift=coins list={} mood=7 n=0}")]
    [InlineData("game.Small", "{ byId = { ['9007199254740993'] = {} } }", "420B0881808080808080101200",
        "{byId={9007199254740993={}} list={} mood=Calm n=0}")]
    [InlineData("Plain", "{ n = 0, loose = { 1, 2 }, tight = { 3, 4 } }", "0800100110021A020304", "{loose={1=1 2=2} n=0 tight={1=3 2=4}}")]
    [InlineData("Plain", "{}", "", "{loose={} tight={}}")]
    [InlineData("game.Small", "{ coins = 1, word = 'a' }", "20012A0161", "{byId={} gift=word list={} mood=Calm n=0 word=a}")]
    [InlineData("Plain", "{ n = 1, part = { word = 'a' } }", "0801230A016124", "{loose={} n=1 part={word=a} tight={}}")]
    public void A_table_goes_there_and_back(string type, string table, string hex, string read) =>
        Assert.Equal($"{hex}, {read}",
            _game.Eval($"local sent = pb.encode('{type}', {table}) return hex(sent), show(pb.decode('{type}', sent))"));

    /// <summary>
    /// In the first row list holds zigzag values: 01 is -1, 02 is 1, 03 is -2 and 04 is 2, kept in
    /// the order they arrive. The long row sends the unknown number 15 in each wire type, a group
    /// included, then 0D, which is field 1 as a fixed 32-bit value; n is a varint, so that is
    /// skipped and n stays 0. The empty map entry in 4200 lacks key and value, so both take their
    /// defaults.
    /// </summary>
    [Theory]
    [InlineData("3801 3A020203 3804", "show(r.list)", "{1=-1 2=1 3=-2 4=2}")] // packed or not, in any mix
    [InlineData("2005 2A0161", "r.coins, r.word, r.gift", "nil, a, word")] // the last of a one-of
    [InlineData("32020801 32021002", "r.inner.n, r.inner.chosen", "1, 2")] // merged
    // Unknown fields, and a known one of another kind.
    [InlineData("7801 7D00000000 790000000000000000 7A0108 7B08097C 0D00000000 1003", "r.n, r.chosen", "0, 3")]
    [InlineData("4200", "show(r.byId)", "{0={}}")]
    public void What_other_writers_may_send_is_read(string hex, string asked, string expected) =>
        Assert.Equal(expected, _game.Eval($"local r = pb.decode('game.Small', bytes '{hex}') return {asked}"));

    /// <summary>
    /// The ten types are six from the first schema (Hero, Mood, Small, Old and the entry types of
    /// the maps bag and byId) and four from the second (Plain, Part, Preset and Size). That loop
    /// also clears each type while it iterates. Decoding into an existing table returns the same
    /// table and keeps a foreign key such as own, but list is replaced, and coins pushes out word,
    /// the other member of the one-of. The one-of's own name is no field, so gift = 'word' isn't
    /// encoded.
    /// </summary>
    [Theory]
    [InlineData("return pb.enum('game.Hero.Mood', 'Angry'), pb.enum('.game.Hero.Mood', 0)", "1, Calm")]
    [InlineData("return pb.enum('game.Hero.Mood', 'Odd'), pb.enum('game.Hero.Mood', 0.5), pb.enum('Nobody', 1)", "nil, nil, nil")]
    [InlineData("return pb.type('game.Hero.Mood')", ".game.Hero.Mood, Mood, enum")]
    [InlineData("return select(3, pb.type((select(3, pb.field('game.Hero', 'bag'))))), select('#', pb.type('Nobody'))", "map, 0")]
    [InlineData("return pb.field('game.Small', 7)", "list, 7, sint32, nil, packed")]
    [InlineData("return pb.field('game.Small', 'word')", "word, 5, string, nil, optional, gift, 1")]
    [InlineData("return pb.field('game.Small', 'chosen')", "chosen, 2, int32, nil, optional")]
    [InlineData("return pb.field('Preset', 'size')", "size, 6, .Preset.Size, Large, optional")]
    [InlineData("return select('#', pb.field('Plain', 9)), select('#', pb.field('Nobody', 1))", "0, 0")]
    [InlineData("""
        local t = {}
        for name, _, _, _, label in pb.fields 'Plain' do t[name] = label end
        return show(t)
        """, "{loose=repeated n=optional part=optional tight=packed}")]
    [InlineData("local n = 0 for name in pb.types() do n = n + 1 pb.clear(name) end return n, pb.types()() == nil", "10, true")]
    [InlineData("pb.clear 'Plain' local kept = pb.type 'Preset' pb.clear() return kept, (pb.type 'Preset')", ".Preset, nil")]
    [InlineData("""
        local t = pb.defaults 'Preset'
        t.raw = pb.tohex(t.raw)
        return show(t)
        """, "{debt=-7 far=inf first=Small id=-5000000000 name=Ann on=true raw=61 01 FF 0A size=Large}")]
    [InlineData("local t = { own = 1, word = 'a', list = { 9 } } return pb.decode('game.Small', bytes '2005 3802', t) == t, show(t)",
        "true, {byId={} coins=5 gift=coins list={1=1} mood=Calm n=0 own=1}")]
    [InlineData("return hex(pb.encode('game.Small', { gift = 'word', coins = 5 }))", "2005")]
    [InlineData("""
        local t = {}
        for name, number, type, default, label in pb.fields 'game.Hero.Mood' do t[name] = number .. type .. label end
        return show(t)
        """, "{Angry=1.game.Hero.Moodoptional Calm=0.game.Hero.Moodoptional}")]
    [InlineData("""
        local t = {}
        for i, name in ipairs { 'fixed64', 'J', 'Plain', '64bit', 'Nobody' } do t[i] = table.concat({ pb.typefmt(name) }, ' ') end
        return unpack(t)
        """, "X 1, sint64 18, message 2, q 1, ! 0")]
    public void Scripts_can_ask_about_the_types(string code, string expected) => Assert.Equal(expected, _game.Eval(code));

    /// <summary>
    /// Numbers may come as text and are cut towards zero: '-3.9' is written as -3 and 2.7 as 2.
    /// alive = 0 becomes true, as 0 is true in Lua. A '#' may precede an integer's text, here in
    /// hex. fromhex takes a range of its text: -4 to 4 of '616263' is '62', the letter b. pack
    /// takes the values in the order of the fields and skips nil. The state made by pb.state(nil)
    /// doesn't know Plain, and an option set there leaves the old state as it was.
    /// </summary>
    [Theory]
    [InlineData("return hex(pb.encode('game.Hero', { alive = 0, speed = '1.5', level = '-3.9', gold = 2.7, mood = '1' }))",
        "08FDFFFFFFFFFFFFFFFF0118024D0000C03F58017001")]
    [InlineData("return pb.tohex(pb.encode('game.Hero', { id = '#-0x1F', seed = '#0xFFFFFFFFFFFFFFFF', mask = '1e3' }))",
        "20 E1 FF FF FF FF FF FF FF FF 01 30 FF FF FF FF FF FF FF FF FF 01 3D E8 03 00 00")]
    [InlineData("return pb.fromhex '61, 62-6', pb.fromhex('616263', -4, 4)", "ab, b")]
    [InlineData("return hex(pb.pack('Plain', 1, { 2 }, nil, { word = 'a' }))", "08011002230A016124")]
    [InlineData("pb.option 'use_default_metatable' return select(5, pb.unpack('Preset', bytes '2800'))",
        "false, Large, Small, -5000000000")]
    [InlineData("return pb.load(bytes '0A020801 0A05')", "false, 4")]
    [InlineData("return pb.loadfile '../plain.pb'", "nil, ../plain.pb: No such file or directory, 2")]
    [InlineData("""
        local old = pb.state(nil)
        pb.option 'enum_as_value'
        local none = pb.type 'Plain'
        local new = pb.state(old)
        return none, new == old, pb.state() == old, pb.decode('game.Small').mood
        """, "nil, false, true, Calm")]
    public void The_other_calls_answer(string code, string expected) => Assert.Equal(expected, _game.Eval(code));

    /// <summary>
    /// A hook's result replaces the value, while nil keeps it together with changes made in place.
    /// In the row with pets each one becomes its name, but the outer hero has none and stays a
    /// table. In the first encode row { 5, 6 } becomes { n = 4 }, the length of 3A020A0C; the
    /// recursion ends there because { list = small } has no element 1. The last hook adds 99 keys
    /// to a map that is being written, and only the entry present before comes out.
    /// </summary>
    [Theory]
    [InlineData("return pb.hook('Plain', print), pb.hook 'Plain' == print, pb.hook('Plain', nil) == print, pb.hook 'Plain'",
        "nil, true, true, nil")]
    [InlineData("""
        pb.hook('game.Hero.Mood', function(mood) return mood .. '!' end)
        pb.hook('game.Small', function(small) small.own = small.inner and 'outer' or 'inner' end)
        return show(pb.decode('game.Small', bytes '3200'))
        """,
        "{byId={} inner={byId={} list={} mood=Calm! n=0 own=inner} list={} mood=Calm! n=0 own=outer}")]
    [InlineData("""
        pb.hook('game.Hero', function(hero) return hero.name ~= '' and hero.name or nil end)
        return show(pb.decode('game.Hero', bytes '8A0103620161 8A0103620162').pets)
        """, "{1=a 2=b}")]
    [InlineData("""
        pb.encode_hook('game.Small', function(small) return small[1] and { n = #pb.encode('game.Small', { list = small }) } end)
        return hex(pb.encode('game.Small', { inner = { 5, 6 } }))
        """, "32020804")]
    [InlineData("""
        local map = { {} }
        pb.encode_hook('game.Old', function() for i = 2, 100 do map[i] = {} end end)
        return hex(pb.encode('game.Small', { byId = map }))
        """, "420408011200")]
    public void Hooks_see_and_replace_values(string code, string expected) =>
        Assert.Equal(expected, _game.Eval("pb.option 'enable_hooks' pb.option 'enable_enchooks' " + code));

    /// <summary>
    /// The options are set in the order given, before encoding and decoding. With int64_as_string
    /// only integers outside -2^31 to 2^32 - 1 become text: 2^32 - 1 stays a number, 2^32 is
    /// '#4294967296'. With use_default_metatable the defaults lie behind the table, so show, which
    /// uses pairs, sees only debt, and a name already in the target gives way to the default. A
    /// default message is filled in one level deep: the decoded inner gets an empty inner, and that
    /// one gets none.
    /// </summary>
    [Theory]
    [InlineData("enum_as_value", "game.Small", "{ mood = 'Angry' }", "r.mood", "1")]
    [InlineData("int64_as_string", "game.Hero", "{ id = '#-9007199254740993', seed = 2^32, time = -2^31, offset = 2^32 - 1 }",
        "r.id, r.seed, r.time, r.offset", "#-9007199254740993, #4294967296, -2147483648, 4294967295")]
    [InlineData("int64_as_number", "game.Hero", "{ seed = '#4294967296' }", "r.seed", "4294967296")]
    [InlineData("int64_as_hexstring", "game.Hero", "{ id = '#-9007199254740993', seed = 2^32 + 10, time = -2^31 }", "r.id, r.seed, r.time",
        "#-0x20000000000001, #0x10000000A, -2147483648")]
    [InlineData("no_default_values", "game.Small", "{ list = { 1 }, byId = { [0] = {} } }", "show(r)", "{byId={0={}} list={1=1}}")]
    [InlineData("auto_default_values", "Preset", "{}", "show(r)", "{}")]
    [InlineData("use_default_values", "Preset", "{ debt = 0 }", "r.debt, r.name, r.first", "0, Ann, Small")]
    [InlineData("use_default_metatable", "Preset", "{ debt = 0 }",
        "r.name, r.first, show(r), pb.decode('Preset', '', { name = 'Bob' }).name", "Ann, Small, {debt=0}, Ann")]
    [InlineData("no_default_values decode_default_array", "Plain", "{}", "show(r)", "{loose={} tight={}}")]
    [InlineData("no_decode_default_array", "Plain", "{}", "show(r), #pb.decode('game.Small').list", "{}, 0")]
    [InlineData("no_default_values decode_default_message", "game.Small", "{ inner = {} }", "show(r)", "{inner={inner={}}}")]
    [InlineData("encode_default_values encode_order", "game.Small", "{ n = 0, list = {}, inner = {} }",
        "hex(pb.encode('game.Small', { n = 0, list = {} }))", "08003A00")]
    public void An_option_changes_what_is_decoded(string options, string type, string table, string asked, string expected) =>
        Assert.Equal(expected, _game.Eval($"""
            for option in ('{options}'):gmatch '%S+' do pb.option(option) end
            local r = pb.decode('{type}', pb.encode('{type}', {table}))
            return {asked}
            """));

    /// <summary>
    /// Each reason is a regular expression. Lua reads '\123' as byte 7B, the start of a group, so
    /// repeating it nests groups without closing them. The loop of 300 wraps messages into each
    /// other through inner, each with a length of two bytes. The last loop makes 100,000 nested
    /// descriptors of four bytes: a key and a three-byte length of 4 * (1e5 - i), which covers
    /// exactly the rest. Those lengths are all true, so the depth is what has to be refused.
    /// </summary>
    [Theory]
    [InlineData("pb.decode('game.Small', bytes '0880')", "1 bytes wanted, 0 left")]
    [InlineData("pb.decode('game.Small', bytes '2AFFFFFFFF0F61')", "4294967295 bytes wanted")]
    [InlineData("pb.decode('game.Small', bytes '32010801')", "1 bytes wanted, 0 left")]
    [InlineData("pb.decode('game.Small', bytes '08FFFFFFFFFFFFFFFFFFFF01')", "more than ten bytes")]
    [InlineData("pb.decode('game.Small', bytes '0001')", "no field number")]
    [InlineData("pb.decode('game.Small', bytes '7B74')", "out of place")]
    [InlineData("pb.decode('game.Small', bytes '7B')", "1 bytes wanted")]
    [InlineData("pb.decode('game.Small', ('\\123'):rep(1e6))", "too deep")]
    [InlineData("""
        local s = ''
        for i = 1, 300 do s = string.char(50, 128 + #s % 128, math.floor(#s / 128)) .. s end
        pb.decode('game.Small', s)
        """, "too deep")]
    [InlineData("pb.decode('Nobody', '')", "no type 'Nobody'")]
    [InlineData("local t = {} t.inner = t pb.encode('game.Small', t)", "too deep")]
    [InlineData("pb.encode('game.Small', { inner = { n = 2^31 } })", "game.Small.n: .* doesn't fit")]
    [InlineData("pb.encode('game.Small', { inner = 5 })", "game.Small.inner: Table expected")]
    [InlineData("pb.encode('game.Small', { mood = 'Odd' })", "no value 'Odd'")]
    [InlineData("pb.encode('game.Small', { n = 0/0 })", "game.Small.n: NaN doesn't fit")]
    [InlineData("pb.encode('game.Small', { n = '2x' })", "'2x' is not a number")]
    [InlineData("pb.hook('Nobody', print)", "no type 'Nobody'")]
    [InlineData("pb.hook('Plain', 5)", "function expected, got number")]
    [InlineData("""
        pb.option 'enable_enchooks'
        pb.encode_hook('Plain', function(p) return p.n.x end)
        pb.encode('Plain', { n = 1 })
        """, "attempt to index field 'n'")]
    [InlineData("""
        pb.option 'enable_enchooks'
        pb.encode_hook('Plain', function(p) pb.encode('Plain', p) end)
        pb.encode('Plain', {})
        """, "more than 200 deep")]
    [InlineData("pb.option 'enum_as_colour'", "no option 'enum_as_colour'")]
    [InlineData("assert(pb.load(bytes '1001'), 'refused')", "refused")]
    [InlineData("assert(pb.load(bytes '0AFFFFFF7F0AFFFFFF3F61'), 'refused')", "refused")]
    [InlineData("assert(pb.load(('\\123'):rep(1e5)), 'refused')", "refused")]
    [InlineData("""
        local t = {}
        for i = 1, 1e5 do
          local n = 4 * (1e5 - i)
          t[i] = string.char(({ 10, 34 })[i] or 26, 128 + n % 128, 128 + bit.rshift(n, 7) % 128, bit.rshift(n, 14))
        end
        assert(pb.load(table.concat(t)), 'refused')
        """, "refused")]
    public void What_is_wrong_is_a_Lua_error_and_costs_no_memory(string call, string reason)
    {
        // Counts only what this thread allocates, so other tests don't disturb it. The limit of 1
        // MB is far below the 4294967295 bytes that one input claims to hold, which must be
        // refused before a buffer of that size is made.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Matches("^false, .*" + reason, _game.Eval($"return pcall(function() {call} end)"));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
    }

    [Fact]
    public void A_default_that_can_not_be_read_counts_as_none()
    {
        var set = Compile("""
            syntax = "proto2";
            message Made {
              enum Size { Small = 3; Large = 5; }
              repeated int32 tight = 1 [packed = true];
              optional int32 n = 2 [deprecated = true]; optional Size size = 3 [deprecated = true];
            }
            """);
        // Set after compiling, the text "nil" reaches the module as it stands. It is neither a
        // number nor a value of Size, and the repeated field gets it too.
        foreach (var field in set.Files[0].MessageTypes[0].Fields) field.DefaultValue = "nil";
        Load(set);
        // Each field falls back as if it had no default: 0, the first enum value and an empty
        // list. pb.field then gives nil in the place of the default.
        Assert.Equal("{n=0 size=Small tight={}}, nil",
            _game.Eval("return show(pb.defaults 'Made'), (select(4, pb.field('Made', 'size')))"));
    }

    [Fact]
    public void A_schema_may_extend_a_record_that_is_loaded_before_it_after_it_or_again()
    {
        // A schema with nothing in it but an extension. The leading dot makes the name of the
        // extended record absolute.
        var extra = new FieldDescriptorProto
        {
            Name = "extra", Number = 9, Extendee = ".Plain", type = FieldDescriptorProto.Type.TypeString,
        };
        Load(new() { Files = { new() { Extensions = { extra } } } });
        Check();
        // Plain is defined again while it is loaded. The new definition doesn't mention extra, yet
        // the extension must stay.
        Load(Compile(Version2));
        Check();
        _game.Eval("pb.clear 'Plain'");
        // The record was cleared this time, so the extension has to outlive it and apply to the
        // one that is loaded now.
        Load(Compile(Version2));
        Check();

        // A key that is no field isn't encoded, so 'a' comes back only if extra belongs to Plain
        // at that moment.
        void Check() => Assert.Equal("a", _game.Eval("return pb.decode('Plain', pb.encode('Plain', { extra = 'a' })).extra"));
    }

    [Fact]
    public void A_schema_file_is_found_by_the_search_paths()
    {
        var set = new FileDescriptorSet { Files = { new() { MessageTypes = { new() { Name = "Filed" } } } } };
        // The file is stored as text. ASCII can carry it because the bytes of this small
        // descriptor are all below 80 hex; a length of 128 or more would be damaged.
        _game["Veltra/Lua/Framework/schemas/filed.pb"] = Encoding.ASCII.GetString(Convert.FromHexString(Hex(set)));
        // The script names only the end of the path, so the file is found only if the module tries
        // its search folders. The parentheses keep just the first result of each call.
        Assert.Equal("true, .Filed", _game.Eval("return (pb.loadfile 'schemas/filed.pb'), (pb.type 'Filed')"));
    }

    static FileDescriptorSet Compile(string text)
    {
        var set = new FileDescriptorSet();
        set.Add("test.proto", true, new StringReader(text));
        // Type names are resolved in this step, so it has to come before the errors are read and
        // before the set is serialised.
        set.Process();
        // Warnings are let through; only real errors mean that the schema in the test is wrong.
        Assert.DoesNotContain(set.GetErrors(), error => error.IsError);
        return set;
    }

    /// <summary>
    /// On success the second result of pb.load is the position after the last byte read, so behind
    /// - #set is 1 only if the whole set was consumed. The bytes travel as hex because raw ones
    /// could break the quoted text of the script.
    /// </summary>
    void Load(FileDescriptorSet set) =>
        Assert.Equal("true, 1", _game.Eval($"set = bytes '{Hex(set)}' local ok, behind = pb.load(set) return ok, behind - #set"));

    static string Hex<T>(T record)
    {
        using var stream = new MemoryStream();
        Serializer.Serialize(stream, record);
        // Gives capital letters, like the %02X in the script's hex function, so the two texts can
        // be compared directly.
        return Convert.ToHexString(stream.ToArray());
    }
}
