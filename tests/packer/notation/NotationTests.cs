/*
 * Compiles templates, scenes and settings assets from text and checks the tree, the values or the
 * faults that come out. Compile hands Notation a small made-up project: other templates come from
 * _templates, and faults are gathered in _errors. Draft is the way for sound texts, as it demands
 * that no fault was reported and returns the tree as DraftText writes it; tests of faults call
 * Compile and expect null. A test that copies templates has to fill _templates first. xUnit makes
 * a new instance for each test case, so neither collection carries over.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Packer;
using Tests.engine.templates;
using Xunit;

namespace Tests.packer.notation;

public class NotationTests
{
    /// <summary>
    /// One entry for each report, as "file:line: reason", in the order of reporting.
    /// </summary>
    readonly List<string> _errors = [];
    /// <summary>
    /// Texts of other templates by their full path, such as Assets/ProjectRes/Lamp.prefab.
    /// </summary>
    readonly Dictionary<string, string> _templates = [];

    /// <summary>
    /// Runs once, before the first test, so that element names such as Keeper can be found among
    /// the types of this assembly.
    /// </summary>
    static NotationTests() => Modules.Add(typeof(Keeper).Assembly);

    /// <summary>
    /// A file called Note.txt exists in any folder, as a TextAsset; a path in _templates holds a
    /// SceneObject; nothing lies elsewhere. TemplateAt shortens the path, which is why faults
    /// inside a copied template begin with "B.prefab:3". The second layer has no name, so Water is
    /// number 2, and messages that list the layers leave the empty one out.
    /// </summary>
    DraftTree? Compile(string file, string text) => Notation.Compile(file, text, new NotationContext
    {
        AssetsAt = path => path.EndsWith("/Note.txt") ? [typeof(TextAsset)] : _templates.ContainsKey(path) ? [typeof(SceneObject)] : [],
        TemplateAt = path => _templates.TryGetValue(path, out var source) ? (path.Replace("Assets/ProjectRes/", ""), source) : null,
        Report = (source, line, reason) => _errors.Add($"{source}:{line}: {reason}"),
        Layers = ["Default", "", "Water"],
    });

    string Draft(string file, string text)
    {
        var tree = Compile(file, text);
        // Checked before the tree is used, so a failing test shows the reported faults and not an
        // error over a missing tree.
        Assert.Empty(_errors);
        return DraftText.Of(tree!);
    }

    /// <summary>
    /// Member, its text, and the value it must hold, in exactly the member's type. Some cases:
    /// #FF0033 has blue 51 / 255 = 0.2, and a colour without a fourth part gets alpha 1.
    /// Default|Water sets bits 0 and 2, which is 1 + 4 = 5. A single number for a range is both of
    /// its ends, empty flags are zero, and a string keeps its outer spaces.
    /// </summary>
    public static TheoryData<string, string, object> Texts => new()
    {
        { "flag", "true", true },
        { "small", "255", (byte)255 },
        { "whole", "-3", -3 },
        { "large", "4000000000", 4000000000u },
        { "number", "-1.5e2", -150f },
        { "precise", "0.1", 0.1 },
        { "text", " a, b ", " a, b " },
        { "noises", "Slow|Deep", Keeper.Noises.Slow | Keeper.Noises.Deep },
        { "noises", "", default(Keeper.Noises) },
        { "mood", "Cross", Keeper.Mood.Cross },
        { "flat", "1,2", new Vector2(1, 2) },
        { "place", "0, 40.5, -1", new Vector3(0, 40.5f, -1) },
        { "four", "1,2,3,4", new Vector4(1, 2, 3, 4) },
        { "turn", "10,20,30", Quaternion.Euler(10, 20, 30) },
        { "colour", "#FF0033", new Color(1, 0, 0.2f, 1) },
        { "colour", "2,0.5,0", new Color(2, 0.5f, 0, 1) },
        { "paint", "#01020304", new Color32(1, 2, 3, 4) },
        { "area", "1,2,3,4", new Rect(1, 2, 3, 4) },
        { "box", "1,2,3,2,4,6", new Bounds(new(1, 2, 3), new(2, 4, 6)) },
        { "layers", "Default|Water", new LayerMask(5) },
        { "span", "-0.5..2", new Range<float>(-0.5f, 2) },
        { "span", "3", new Range<float>(3, 3) },
    };

    [Theory]
    [MemberData(nameof(Texts))]
    public void ReadsValueTexts(string member, string text, object expected)
    {
        var tree = Compile("a.prefab", $"<Object><Keeper {member}='{text}'/></Object>");
        Assert.Empty(_errors);
        // The value is read from a component built out of the tree, so this covers the way from
        // the text into the real field and not just the draft.
        Assert.Equal(expected, SavedType.Of(typeof(Keeper)).Member(member)!.Get(Packed.Template(tree!).Get<Keeper>()!));
    }

    [Fact]
    public void ReadsEverythingThatATemplateCanHold() => Assert.Equal("""
        0 Gate layer 2 tag Way: Transform{position=(0, 40, 0)}, Keeper{door=@1 friend=@1.2
          note=Assets/ProjectRes/Texts/Note.txt(TextAsset)
          anything=@2.0
          waits=[1.5, 2]
          routes=[Route{type=road to=(1, 0, 0) door=@0}, Route]
          errand=Shopping{hours=2 goods=[salt, Note.txt]}
          swing=Hold(0, 0, in 10, out 10)(1, 10, in 0, out Infinity)(2, 10, in 0, out 2.5)(3, 15, in 5, out 5)PingPong
          onClosed=WiredEvent{calls=[WiredCall{target=@3 method=SetActive pass=Bool bool=True},
          WiredCall{target=@1.1 method=Greet pass=Text text=Ann}]}
          onOpened=Guests{calls=[WiredCall{target=@0.1 method=Count pass=Value},
          WiredCall{target=@1.2 method=Follow pass=Object object=@0.1},
          WiredCall{target=@0.1 method=Speed pass=Float float=2}]}}
        1 Door in 0 off: Transform, Keeper, Keeper{enabled=False}
        2 Lamp in 1: Transform
        3 Lamp in 1: Transform
        """.Replace("\n  ", " "), Draft("Gate.prefab", """
        <Object name="Gate" layer="Water" tag="Way">
          <Keeper door="#Door" friend="#Door:Keeper[2]" note="Texts/Note.txt" anything="#Door/Lamp[1]:Transform">
            <waits><i>1.5</i><i>2</i></waits>
            <routes><i type="road" to="1,0,0" door="#"/><i/></routes>
            <errand type="Shopping" hours="2"><goods><i>salt</i><i>Note.txt</i></goods></errand>
            <swing after="PingPong">
              <key t="0" v="0"/><key t="2" v="10" in="0"/><key t="1" v="10" in="0" out="inf"/><key t="3" v="15"/>
            </swing>
            <onClosed>
              <call target="#Door/Lamp[2]" method="SetActive" bool="true"/>
              <call target="#Door" method="Greet" text="Ann"/>
            </onClosed>
            <onOpened>
              <call target="#" method="Count" pass="value"/>
              <call target="#Door:Keeper[2]" method="Follow" object="#"/>
              <call target="#" method="Speed" float="2"/>
            </onOpened>
          </Keeper>
          <Transform position="0,40,0"/>
          <Object name="Door" active="false">
            <Keeper/>
            <Keeper enabled="false"/>
            <Object name="Lamp"/>
            <Object name="Lamp"/>
          </Object>
        </Object>
        """));

    /// <summary>
    /// Invoke runs the calls in their written order. Only the one with pass="value" receives the
    /// event's 7; the others bring their own value. For Follow, "#" names an object but arrives as
    /// its Keeper, since that is what the method takes, and an empty path arrives as null.
    /// </summary>
    [Fact]
    public void WiredCallsReachTheirMethodsWithEachKindOfValue()
    {
        using var game = new TestGame();
        var gate = SceneObject.Copy(Packed.Template(Compile("Gate.prefab", """
            <Object>
              <Keeper>
                <onOpened>
                  <call target="#" method="Count" pass="value"/>
                  <call target="#" method="Count" int="-1"/>
                  <call target="#" method="Speed" float="0.5"/>
                  <call target="#" method="Greet" text="Ann"/>
                  <call target="#" method="Follow" object="#"/>
                  <call target="#" method="Follow" object=""/>
                  <call target="#" method="Rest"/>
                  <call target="#" method="SetActive" bool="false"/>
                </onOpened>
              </Keeper>
            </Object>
            """)!));
        var keeper = gate.Get<Keeper>()!;
        keeper.onOpened.Invoke(7);
        // Seven entries for eight calls: SetActive, the last one, leaves no entry and is seen in
        // gate.Active instead.
        Assert.Equal([7, -1, 0.5f, "Ann", keeper, null, "rest"], keeper.heard);
        Assert.False(gate.Active);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void ReadsScenesAndSettingsAssets()
    {
        // A scene has no root, so the path #B/C begins at the outermost objects. It may point to
        // an object that is written further down. Settings records follow the objects in the
        // draft, though this one is written first.
        Assert.Equal("""
            0 A: Transform, Keeper{door=@2}
            1 B: Transform
            2 C in 1: Transform
            Weather{sky=(0, 0, 1, 1)}
            """, Draft("Town.scene", """
            <Scene>
              <Weather sky="0,0,1"/>
              <Object name="A"><Keeper door="#B/C"/></Object>
              <Object name="B"><Object name="C"/></Object>
            </Scene>
            """));
        // A path may leave out ProjectRes, so both spellings lead to the same asset. An empty item
        // stays in the list as none.
        Assert.Equal("AssetList{assets=[Assets/ProjectRes/Note.txt(TextAsset), Assets/ProjectRes/Note.txt(TextAsset), none]}",
            Draft("List.asset", "<AssetList><assets><i>Note.txt</i><i>ProjectRes/Note.txt</i><i/></assets></AssetList>"));
    }

    [Fact]
    public void CopiesAnotherTemplateInAndOverridesIt()
    {
        _templates["Assets/ProjectRes/Lamp.prefab"] = """
            <Object name="Lamp" tag="Light">
              <Keeper door="#" whole="1"/>
              <Object name="Glass" layer="Water"/>
            </Object>
            """;
        _templates["Assets/ProjectRes/Door.prefab"] = """
            <Object name="Door">
              <Keeper friend="#Lamp" door="#Lamp/Glass" whole="1" number="1"/>
              <Object name="Lamp" from="Lamp.prefab"><Transform scale="2,2,2"/></Object>
            </Object>
            """;
        Assert.Equal("""
            0 House: Transform, Keeper{friend=@4.1}, Keeper{friend=Assets/ProjectRes/Door.prefab(Keeper)}
            1 Left in 0: Transform, Keeper{friend=@2.1 door=@3 whole=1 number=1}
            2 Lamp in 1 tag Light: Transform{scale=(2, 2, 2)}, Keeper{door=@2 whole=1}
            3 Glass in 2 layer 2: Transform
            4 Door in 0: Transform, Keeper{friend=@5.1 door=@0 whole=2 number=1}, Keeper
            5 Lamp in 4 tag Light off: Transform{scale=(2, 2, 2)}, Keeper{door=@5 whole=1}
            6 Glass in 5 layer 2: Transform
            7 Glass in 5: Transform
            8 Handle in 4: Transform
            """, Draft("House.prefab", """
            <Object name="House">
              <Keeper friend="#Door"/>
              <Keeper friend="Door.prefab"/>
              <Object name="Left" from="Door.prefab"/>
              <Object from="Door.prefab">
                <Keeper whole="2" door="#"/>
                <Keeper/>
                <Object name="Lamp" active="false"><Object name="Glass"/><Object name="Glass"/></Object>
                <Object name="Handle"/>
              </Object>
            </Object>
            """));
    }

    /// <summary>A file's name and text, and for each fault the line and how its message begins.</summary>
    public static TheoryData<string, string, string[]> Faults => new()
    {
        {
            "a.prefab",
            "<Object>\n<Keper/>\n<Keeper\nmod='1'\nwhole='x'/>\n</Object>",
            [
                "2: no component is called Keper; nearest is Keeper",
                "4: Keeper has no member mod; nearest is mood",
                "5: whole: expected a whole number (Int32), found \"x\"",
            ]
        },
        {
            "a.prefab",
            "<Object>\n<Keeper mood='Angry' noises='Slow|Shrill' small='256' number='NaN' place='1,2' colour='#12345'/></Object>",
            [
                "2: mood: Mood has no \"Angry\"; there is Calm, Cross",
                "2: noises: Noises has no \"Shrill\"",
                "2: small: expected",
                "2: number: expected",
                "2: place: expected 3 numbers",
                "2: colour: expected #RRGGBB",
            ]
        },
        {
            "a.prefab",
            "<Object layer='Lava' colour='red'>hello"
                + "<Keeper layers='Water|Lava' flag='true'><flag>true</flag><waits>1</waits></Keeper></Object>",
            [
                "1: <Object> has no attribute colour",
                "1: layer: no layer is called \"Lava\"; there is Default, Water",
                "1: unexpected text \"hello\"",
                "1: layers: no layer",
                "1: flag is given twice",
                "1: unexpected text \"1\"",
            ]
        },
        {
            "a.prefab",
            "<Object><Transform/><Transform/><Keeper errand='x'><errand/><notSaved/></Keeper>"
                + "<Keeper><errand type='Route'/><swing before='Wait'><key t='0'/></swing></Keeper></Object>",
            [
                "1: an object has only one transform",
                "1: errand: a value of type Errand is written as an element",
                "1: errand is given twice",
                "1: Keeper has no member notSaved",
                "1: no Errand is called Route; there is Shopping",
                "1: <key> needs v",
                "1: swing: WrapMode has no \"Wait\"",
            ]
        },
        {
            "a.prefab",
            "<Object name='A'><Keeper door='#B' friend='#B[1]' note='#B[1]' anything='#C/D'/>"
                + "<Object name='B'/><Object name='B'/><Object name='C'/></Object>",
            [
                "1: note: expected the path of an asset (TextAsset), found \"#B[1]\"",
                "1: 2 objects are called \"B\"; write B[1] to B[2]",
                "1: \"B\" has no component Keeper; there is Transform",
                "1: \"C\" holds no \"D\"",
            ]
        },
        {
            "a.prefab",
            "<Object>\n<Keeper note='Creak.txt'\ndoor='Texts/Note.txt'/></Object>",
            [
                "2: note: no asset lies at \"Assets/ProjectRes/Creak.txt\"",
                "3: door: expected SceneObject, \"Assets/ProjectRes/Texts/Note.txt\" holds TextAsset",
            ]
        },
        {
            "a.prefab",
            """
            <Object name="A"><Keeper><onClosed>
            <call target="#" method="SetActiv" bool="true"/>
            <call target="#" method="Unmarked"/>
            <call target="#" method="Count"/>
            <call target="#" method="Count" pass="value"/>
            <call target="#" method="Count" text="1"/>
            <call target="#" method="Count" int="1" float="1"/>
            <call target="#:Transform" method="Count" int="1"/>
            <call target="#" method="Follow" object="#B"/>
            <call target="#"/><call target="" method="Rest"/>
            <wire/>
            </onClosed><onOpened><call target="#" method="Greet" pass="value"/></onOpened></Keeper></Object>
            """,
            [
                "11: expected <call> in <onClosed>, found <wire>",
                "2: nothing on \"A\" can be called by the name SetActiv;"
                    + " there is Count, Enabled, Follow, Greet, Rest, SetActive, Speed",
                "3: nothing on",
                "4: Count takes Int32, given nothing",
                "5: Count takes Int32, given an event without value",
                "6: Count takes Int32, given String",
                "7: expected one value at most",
                "8: nothing on",
                "10: <call> needs method",
                "10: expected a target that begins with #",
                "12: Greet takes String, given Int32",
                "9: \"A\" holds no \"B\"",
            ]
        },
        {
            "a.prefab",
            "<Object name='A'><Broken/><Object name='B' from='B.prefab'/><Keeper door='#B/C' friend='#B'/></Object>",
            ["1: no component is called Broken", "1: from: no template lies at \"Assets/ProjectRes/B.prefab\""]
        },
        {
            "a.prefab",
            "<Object><Porter/><Tests.packer.notation.North.Porter/></Object>",
            ["1: Porter may be Tests.packer.notation.North.Porter or Tests.packer.notation.South.Porter; write the full name"]
        },
        { "a.prefab", "<Scene/>", ["1: expected <Object> as the outermost element"] },
        {
            "a.scene",
            "<Scene>\n<Shopping/><Object><Keeper door='#'/></Object></Scene>",
            ["2: no settings record is called Shopping", "2: expected an object's path, for only a template has a root"]
        },
        { "a.asset", "<Keeper/>", ["1: no settings asset is called Keeper"] },
        { "a.prefab", "<Object>\n<Keeper>\n</Object>", ["3: "] },
        { "a.prefab", "<!DOCTYPE Object [<!ENTITY a SYSTEM 'file:///etc/hostname'>]>\n<Object name='&a;'/>", ["1: "] },
        { "a.prefab", string.Concat(Enumerable.Repeat("<Object>\n", 100_000)), ["201: Elements are nested more than 200 deep"] },
    };

    [Theory]
    [MemberData(nameof(Faults))]
    public void ReportsEveryFaultWithItsLine(string file, string text, string[] expected)
    {
        // One fault is enough to get no tree, though reading goes on to find the others.
        Assert.Null(Compile(file, text));
        // Zip ends with the shorter list, so faults too many or too few would slip through without
        // this count.
        Assert.Equal(expected.Length, _errors.Count);
        // Compares beginnings only, so a row may give just the line, as "3: " does where the
        // parser words the message.
        Assert.All(expected.Zip(_errors), pair => Assert.StartsWith($"{file}:{pair.First}", pair.Second));
    }

    [Fact]
    public void ReportsFaultsOfCopiedTemplatesWhereTheyAre()
    {
        _templates["Assets/ProjectRes/A.prefab"] = "<Object>\n<Object name='B' from='B.prefab'/></Object>";
        _templates["Assets/ProjectRes/B.prefab"] = "<Object>\n\n<Object from='A.prefab'/><Keeper whole='x'/></Object>";
        Assert.Null(Compile("C.prefab", "<Object from='A.prefab'><Object name='B' from='A.prefab'/></Object>"));
        Assert.Equal(
        [
            "B.prefab:3: from: leads back to A.prefab, which is being copied",
            "B.prefab:3: whole: expected a whole number (Int32), found \"x\"",
            "C.prefab:1: B is there already, in the template that was copied; a second copy needs another name",
        ], _errors);
    }

    /// <summary>
    /// CanvasGroup comes after the transform in the text, yet the transform becomes a RectTransform
    /// and keeps the position set before.
    /// </summary>
    [Fact]
    public void What_belongs_on_a_canvas_gets_a_rectangle() => Assert.Equal(
        "0 a: RectTransform{position=(1, 2, 3)}, CanvasGroup",
        Draft("a.prefab", "<Object><Transform position='1,2,3'/><CanvasGroup/></Object>").Trim());
}
