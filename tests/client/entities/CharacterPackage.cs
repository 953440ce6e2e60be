/*
 * Writes a miniature content package for the tests of characters, battles, levels and events:
 * tables as JSON text, prefabs and clips as XML. The constructor fills a temporary folder through
 * the Write methods and packs it at the end, and File then gives the path that a game is started
 * with. The tables refer to each other and to the templates by plain text ids and file names, so a
 * renamed row must be followed through all the methods. Many rows are broken on purpose, by a
 * missing column, an unknown id or a letter in place of a number, and serve as cases for the error
 * handling.
 */
using System;
using System.Linq;
using Engine;
using KZ;

namespace Tests;

/// <summary>
/// Small tables, and models whose every clip holds the child "Pose" at a height of its own, so that a test sees what plays.
/// </summary>
public sealed class CharacterPackage : IDisposable
{
    /// <summary>A clip's height is its index plus one. Each lasts half a second.</summary>
    public static readonly string[] Clips = ["Common_Idle", "Common_Move", "Battle_Idle", "Common_Dead", "Attack", "Common_Idle_Brake"];

    /// <summary>
    /// Columns shared by the two complete characters. In the strings that begin with $$, double
    /// braces insert such a constant and single ones belong to the JSON.
    /// </summary>
    const string Numbers = "'Hit': 1, 'HitRes': 0, 'Crit': 0.25, 'CritRes': 0, 'Spd': 12, 'MaxActionPoint': 2";
    /// <summary>
    /// Leaves out HP, Atk, Hit and Crit, which the rows of domains and equipment set themselves, so
    /// that no key occurs twice.
    /// </summary>
    const string NoBonus = "'HitRes': 0, 'CritRes': 0, 'Spd': 0, 'ActionPoint': 0";
    const string Pose = "<Animator controller='States.asset'/><Object name='Pose'/>";

    /// <summary>
    /// Keys and values are parallel lists, the first key belonging to the first file. Static fields
    /// are initialised from top to bottom, so Clips has to stay above this one.
    /// </summary>
    static readonly string s_binding = $"""
        <KZPlayableGraphBindingComponent>
          <customBindKeys>{string.Concat(Clips.Select(clip => $"<i>{clip}</i>"))}</customBindKeys>
          <customBindValues>{string.Concat(Clips.Select(clip => $"<i>{clip}.anim</i>"))}</customBindValues>
        </KZPlayableGraphBindingComponent>
        """;

    readonly TemporaryContent _content = new() { ["tables/bundle.txt"] = "tables", ["templates/bundle.txt"] = "models" };

    public CharacterPackage()
    {
        Modules.Add(typeof(KZBasicEntity).Assembly, typeof(CharacterPackage).Assembly);
        WriteCharacters();
        WriteBelongings();
        WriteModels();
        WriteEffect();
        WriteBattle();
        WriteLevels();
        WriteItems();
        WriteEvents();
        // Packing comes last, so that the package holds what all the methods above have written.
        _content.Pack();
    }

    public string File => _content.Package;

    public void Dispose() => _content.Dispose();

    void WriteCharacters()
    {
        // Numbers are given as text in this table. No value in any table can hold an apostrophe,
        // as Table turns each one into a quotation mark.
        Table("SDConfig", """
            'SceneMoveSpeed': { 'ConfigValue': '3' }, 'RoundLevelConvertRate': { 'ConfigValue': '2.5' },
            'InitMoney': { 'ConfigValue': '0' },
            'InitHeroModel': { 'ConfigValue': '0' }, 'LevelBossID': { 'ConfigValue': '2' }, 'NessaPetModel': { 'ConfigValue': '1' }
            """);
        // The order by MatePos differs from the order by key: character 2 has position 1, and
        // character 1 has position 2.
        Table("SDMate", "'1': { 'CharacterID': 0 }, '2': { 'CharacterID': 1, 'MatePos': 2 }, '3': { 'CharacterID': 2, 'MatePos': 1 }");
        // Rows 1 and 2 are whole. Rows 3 to 5 have models with child characters. Row 6 names model
        // 99, which has no row, row 7 a model with the path '0', and row 8 a model whose child is
        // 'x'. Row 9 mixes the unknown skills 'Lost' and 'Gone' with known ones.
        Table("SDCharacter", $$"""
            '1': { 'ID': 1, 'Name': 'Ann', 'ModleID': 1, 'Shape': 1, 'MaxHP': 120, 'Atk': 10, {{Numbers}},
                   'Skills': 'Cut,Mend', 'AllSkills': 'Cut,Mend', 'PassiveSkills': 'P|0' },
            '2': { 'ID': 2, 'Name': 'Ogre', 'ModleID': 2, 'Shape': 2, 'MaxHP': 200, 'Atk': 30, {{Numbers}}, 'PassiveSkills': 'P3' },
            '3': { 'ID': 3, 'ModleID': 3, 'MaxHP': 10 }, '4': { 'ID': 4, 'ModleID': 4, 'MaxHP': 10 },
            '5': { 'ID': 5, 'ModleID': 5, 'MaxHP': 10 },
            '6': { 'ID': 6, 'ModleID': 99 }, '7': { 'ID': 7, 'ModleID': 7 }, '8': { 'ID': 8, 'ModleID': 8 },
            '9': { 'ID': 9, 'ModleID': 1, 'Skills': 'Lost|Cut', 'PassiveSkills': 'Gone|P' }
            """);
        // Figure.prefab carries its own binding of clips, while Bare.prefab has none, so row 2
        // names Clips.prefab for it. Row 5 asks for two children although Mounted.prefab has one
        // node for a child. The scales come with two numbers and with three.
        Table("SDCharacterModel", """
            '1': { 'ID': 1, 'PrefabPath': 'Figure.prefab', 'PlayableGraphPath': '0', 'Scale': '2,2' },
            '2': { 'ID': 2, 'PrefabPath': 'Bare.prefab', 'PlayableGraphPath': 'Clips.prefab', 'Scale': '1,2,3' },
            '3': { 'ID': 3, 'PrefabPath': 'Figure.prefab', 'ChildChar': '1|2' },
            '4': { 'ID': 4, 'PrefabPath': 'Mounted.prefab', 'ChildChar': '1' },
            '5': { 'ID': 5, 'PrefabPath': 'Mounted.prefab', 'ChildChar': '1,1' },
            '7': { 'ID': 7, 'PrefabPath': '0' },
            '8': { 'ID': 8, 'PrefabPath': 'Figure.prefab', 'ChildChar': 'x' }
            """);
        Table("SDCharacterAI", "'Tree': { 'AIPath': 'Tree.asset' }");
        // The action is found by the names of its class and method, so renaming either in the code
        // must be repeated here.
        Template("Tree.tree", """
            <tree><child btType="BT_root"><children>
              <i btType="BT_action" guid="a"><action script="GNBehaviorTree.LuaKZBattleAction" method="ReleaseRandomValidSkill"/></i>
            </children></child></tree>
            """);
        // The key is the tag followed by the position: tag 2 and position 3 give '23'.
        Table("SDBattleRotate", "'23': { 'Pos': 3, 'Tag': 2, 'Rotation': 250 }");
        Table("SDCharacterPetModel", "'1': { 'PrefabPath': 'Bare.prefab', 'Scale': '2,2,2' }");
    }

    void WriteBelongings()
    {
        Table("SDBattleSkill", """
            'Cut': { 'ID': 'Cut', 'SkillNumber': 1, 'TriggerID': '100|10' },
            'Mend': { 'ID': 'Mend', 'SkillNumber': 2 }
            """);
        // 'Less' takes trigger 10 from 'Cut', whose list is '100|10'. As "10" is also the start of
        // "100", ids have to be compared whole for 100 to survive. 'Rest' changes skill number 2,
        // 'Mend', which has no triggers of its own to begin with.
        Table("SDCharacterTalent", """
            'Less': { 'FloorNumber': 2, 'SkillNumber': 1, 'DelSkillTriggerID': '10,0' },
            'More': { 'FloorNumber': 1, 'SkillNumber': 1, 'AddSkillTriggerID': '10' },
            'Swap': { 'FloorNumber': 2, 'SkillNumber': 1, 'AddSkillTriggerID': '7', 'DelSkillTriggerID': '100' },
            'Rest': { 'FloorNumber': 1, 'SkillNumber': 2, 'AddSkillSelfTriggerID': 's', 'AddSkillPreTriggerID': 'p',
                      'AddSkillAfterDamageTriggerID': 'd', 'AddSkillAfterSkillTriggerID': 'a' }
            """);
        // In 'Sea', P turns into P2 through its first pair of columns, and P2 into P3 through its
        // second, so a single change can be told from a chain of them.
        Table("SDPassiveSkill", """
            'P': { 'ID': 'P', 'ChangeCondition1': 'Sea', 'ChangeID1': 'P2' },
            'P2': { 'ID': 'P2', 'ChangeCondition2': 'Sea', 'ChangeID2': 'P3' },
            'P3': { 'ID': 'P3' }
            """);
        Table("SDDomain", $$"""
            'Sea': { 'HP': 50, 'Atk': 0, 'Hit': 0, 'Crit': 0, {{NoBonus}}, 'TriggerID': 'Wave' },
            'Sky': { 'HP': 0, 'Atk': 3, 'Hit': 0, 'Crit': 0, {{NoBonus}}, 'TriggerID': '0' }
            """);
        // Odd fractions show how sums are treated: at two decimals 0.004 vanishes, and 0.129
        // becomes 0.13 when rounded but 0.12 when cut off. Both pieces belong to the same part.
        Table("SDEquip", $$"""
            '1': { 'ID': 1, 'Part': 1, 'HP': 10, 'Atk': 0, 'Hit': 0.004, 'Crit': 0.129, {{NoBonus}}, 'Icon': 'Icon' },
            '2': { 'ID': 2, 'Part': 1, 'HP': 0, 'Atk': 5, 'Hit': 0, 'Crit': 0, {{NoBonus}}, 'Icon': 'Icon' }
            """);
    }

    void WriteBattle()
    {
        const string Always = "'TriggerHitTag': 1, 'AbilityTarget': 0, 'AbilityRange': 0";
        // 'Echo' gives the buff 'Echo', whose lists each name this trigger twice, so the pair
        // feeds itself and grows. 'Late' gives a buff that leads to 'Hurt'. 'Faulty' has a letter
        // where 'Hurt' has a number.
        Table("SDBattleTrigger", $$"""
            'Dread': { 'ID': 'Dread', 'SkillUIDynamicEvent': '1,Dread' },
            'Hurt': { 'ID': 'Hurt', {{Always}}, 'AbilityID': 'HpPlus', 'AbilityMultiplyPara': '-1,-1,0' },
            'Strong': { 'ID': 'Strong', {{Always}}, 'AbilityID': 'ChangeAttr', 'AbilityPara': 'Atk,1', 'AbilityMultiplyPara': '4' },
            'Frail': { 'ID': 'Frail', {{Always}}, 'AbilityID': 'ChangeAttr', 'AbilityPara': 'HP,1', 'AbilityMultiplyPara': '-50' },
            'Echo': { 'ID': 'Echo', {{Always}}, 'AbilityID': 'BuffGive', 'AbilityPara': 'Echo', 'AbilityMultiplyPara': '1' },
            'Late': { 'ID': 'Late', {{Always}}, 'AbilityID': 'BuffGive', 'AbilityPara': 'Late', 'AbilityMultiplyPara': '1' },
            'Faulty': { 'ID': 'Faulty', {{Always}}, 'AbilityID': 'HpPlus', 'AbilityMultiplyPara': '1,x,0' }
            """);
        // The parameter matches the shape of the Ogre, which is 2, and not that of Ann, which is
        // 1.
        Table("SDBattleCheck", "'Big': { 'ID': 'Big', 'ConditionTarget': 3, 'ConditionID': 'CheckShape', 'ConditionPara': '2,2' }");
        Table("SDTipEvent", "'Glow': { 'ID': 'Glow', 'PlayType': '2', 'Priority': 1, 'ProtectDuration': 1, 'EffectTriggerID': 'Spark' }");
        Table("SDBattleBuff", """
            'Echo': { 'ID': 'Echo', 'ExeType': 1, 'SingleTriggerID': 'Echo|Echo', 'LayersTriggerID': 'Echo|Echo' },
            'Late': { 'ID': 'Late', 'Phase': 1, 'SingleTriggerID': 'Hurt' },
            'Poison': { 'ID': 'Poison', 'Tag': 'Bad', 'Phase': 2 },
            'Blessing': { 'ID': 'Blessing', 'Tag': 'Good', 'Phase': 2 },
            'Braced': { 'ID': 'Braced', 'ExeType': 1, 'SingleTriggerID': 'Strong' }
            """);
        // Each pack has a single row, so a draw by weight has just one possible outcome.
        Table("SDChapterMonster", """
            '1': { 'SN': 1, 'MonsterID': 'Anns', 'CharactID': 1, 'Weight': 10 },
            '2': { 'SN': 2, 'MonsterID': 'Ogres', 'CharactID': 2, 'Weight': 10 }
            """);
    }

    void WriteLevels()
    {
        // Both ends of a range count: 'Spread' begins and ends at 1 and so holds one event, and
        // 'Fixed' holds 11, 12 and 13.
        Table("SDLevelEventIndex", """
            'Spread': { 'BeginEventID': 1, 'EndEventID': 1 }, 'First': { 'BeginEventID': 2, 'EndEventID': 2 },
            'Fixed': { 'BeginEventID': 11, 'EndEventID': 13 }, 'Groups': { 'BeginEventID': 21, 'EndEventID': 23 },
            'Nothing': { 'BeginEventID': 31, 'EndEventID': 34 }, 'Looks': { 'BeginEventID': 41, 'EndEventID': 45 }
            """);
        // Cyc is left to the rows, which lets event 31 do without it.
        const string Any = "'BeginFloor': 1, 'EndFloor': 3, 'FixedPoint': 0";
        const string OnFirst = "'BeginFloor': 1, 'EndFloor': 1, 'Cyc': 0, 'FixedFloor': 1";
        // Events 11 and 12 both claim point 2 on floor 1. Events 21 and 22 share the group 'b',
        // while 23 stands apart in 'c'. Of the range 'Nothing', 31 lacks Cyc, 32 FixedFloor and 33
        // FixedPoint, and 34 begins on floor 3 but ends on floor 1. Event 45 names model 0, which
        // has no row.
        Table("SDLevelEvent", $$"""
            '1': { 'ID': 1, {{Any}}, 'Cyc': 2, 'FixedFloor': 0, 'NumPerCyc': 3 },
            '2': { 'ID': 2, {{Any}}, 'Cyc': 2, 'FixedFloor': 1, 'NumPerCyc': 3 },
            '11': { 'ID': 11, 'BeginFloor': 1, 'EndFloor': 3, 'Cyc': 1, 'FixedFloor': 1, 'FixedPoint': 2 },
            '12': { 'ID': 12, {{OnFirst}}, 'FixedPoint': 2 },
            '13': { 'ID': 13, 'BeginFloor': 1, 'EndFloor': 3, 'Cyc': 2, 'FixedFloor': 1, 'FixedPoint': 3 },
            '21': { 'ID': 21, {{OnFirst}}, 'FixedPoint': 3, 'MutexGroup': 'a|b' },
            '22': { 'ID': 22, 'BeginFloor': 1, 'EndFloor': 3, 'Cyc': 1, 'FixedFloor': 1, 'FixedPoint': 2, 'MutexGroup': 'b' },
            '23': { 'ID': 23, {{OnFirst}}, 'FixedPoint': 1, 'MutexGroup': 'c' },
            '31': { 'ID': 31, {{Any}}, 'FixedFloor': 0, 'NumPerCyc': 3 },
            '32': { 'ID': 32, {{Any}}, 'Cyc': 1, 'NumPerCyc': 3 },
            '33': { 'ID': 33, 'BeginFloor': 1, 'EndFloor': 3, 'Cyc': 1, 'FixedFloor': 0, 'NumPerCyc': 3 },
            '34': { 'ID': 34, 'BeginFloor': 3, 'EndFloor': 1, 'Cyc': 0, 'FixedFloor': 1, 'FixedPoint': 0 },
            '41': { 'ID': 41, {{OnFirst}}, 'FixedPoint': 4, 'PrefabPath': 'Figure.prefab', 'UseGravity': 1 },
            '42': { 'ID': 42, {{OnFirst}}, 'FixedPoint': 3, 'CharacterEventModelID': 1 },
            '43': { 'ID': 43, {{OnFirst}}, 'FixedPoint': 2, 'CharacterEventModelID': 2 },
            '44': { 'ID': 44, {{OnFirst}}, 'FixedPoint': 1, 'CharacterEventModelID': 3 },
            '45': { 'ID': 45, 'BeginFloor': 2, 'EndFloor': 2, 'Cyc': 0, 'FixedFloor': 1, 'FixedPoint': 1, 'CharacterEventModelID': 0 }
            """);
        // Row 1 is whole. Row 2 has one number for its offset and a letter in its rotation, and
        // row 3 names a prefab that no template provides.
        Table("SDCharacterEventModel", """
            '1': { 'PrefabPath': 'Figure.prefab', 'AnimationName': 'Attack', 'Offset': '1,2,3', 'Rotate': '0|90|0', 'Scale': '2,2,2',
                   'ColliderScale': 0.75 },
            '2': { 'PrefabPath': 'Bare.prefab', 'AnimationName': 'Attack', 'Offset': '1', 'Rotate': '1,2,x', 'Scale': '2,2,2' },
            '3': { 'PrefabPath': 'Lost.prefab', 'Scale': '2,2,2' }
            """);
        Table("SDUIList", "'10000': { 'PrefabPath': 'Bare.prefab' }");
        // The weights of 'Mixed' add up to 60, so its rows have chances of 1/6, 1/3 and 1/2. Row
        // 11 stands between them, so the rows of a pack are not adjacent. 'Weightless' has no
        // weight at all and is what both battles of the level drop.
        Table("SDDropPack", """
            '1': { 'SN': 1, 'DropPackID': 'Mixed', 'Weight': 10, 'ItemType': 1, 'ItemID': 1, 'Number': 1 },
            '11': { 'SN': 11, 'DropPackID': 'Weightless', 'ItemType': 2, 'ItemID': 5, 'Number': 2 },
            '2': { 'SN': 2, 'DropPackID': 'Mixed', 'Weight': 20, 'ItemType': 3, 'Number': 20 },
            '3': { 'SN': 3, 'DropPackID': 'Mixed', 'Weight': 30, 'ItemType': 3, 'Number': 30 }
            """);
    }

    void WriteItems()
    {
        Table("SDLevelCargoPack", """
            '1': { 'SN': 1, 'CargoPackID': 'Mixed', 'Weight': 10 }, '2': { 'SN': 2, 'CargoPackID': 'Mixed', 'Weight': 20 },
            '3': { 'SN': 3, 'CargoPackID': 'Mixed', 'Weight': 30 }, '4': { 'SN': 4, 'CargoPackID': 'Single', 'Weight': 5 }
            """);
        _content["art/bundle.txt"] = "icons";
        // Equipment and item 5 refer to this picture as 'Icon', without folder or ending.
        _content.Write("art/Icon.png", engine.graphics.Pixels.Picture(1, Color.White).EncodePng());
        Table("SDItemProps", "'5': { 'ID': 5, 'Icon': 'Icon' }");
        Table("SDDict", "'_RUNE': { 'CHS': 'Coins' }");
        // The notices of found items are empty, so that they are over at once.
        Template("UI/Level/Effect/UILevelEffect_Info.prefab", "<Object/>");
        Template("UI/Level/Effect/UILevelEffect_ImageInfo.prefab", "<Object/>");
    }

    /// <summary>Each row of an event leads to the trigger "End", unless it says otherwise.</summary>
    void WriteEvents()
    {
        const string Hits = "'TriggerHitTag': 1", Next = "'NextType': 1, 'NextID': 'End'";
        // 'Unsure' has a condition in place of the hit tag, and its item parameters differ from
        // those of 'End', so a test can tell which of the two ran. 'Circle' leads back to itself
        // and never reaches 'End'. 'Unlit', 'Stuck' and 'Unknown' name an effect, an object and an
        // event that don't exist here, and 'Vague' has a letter among its numbers.
        Table("SDLevelTrigger", $$"""
            'End': { {{Hits}}, 'AbilityID': 'GetItem', 'AbilityPara': '3,1,0', 'NextID': '0' },
            'Go': { {{Hits}}, {{Next}} },
            'Fork': { {{Hits}}, 'NextType': 1, 'NextID': 'Go,End|Go' },
            'Unsure': { 'ConditionID': 'CheckField', 'HitFailTips': 'No', 'AbilityID': 'GetItem', 'AbilityPara': '3,9,0', {{Next}} },
            'Circle': { {{Hits}}, 'NextType': 1, 'NextID': 'Circle' },
            'Glow': { {{Hits}}, {{Next}}, 'PreEffect': 'Glow' },
            'Unlit': { {{Hits}}, {{Next}}, 'PreEffect': 'Lost' },
            'Odd': { {{Hits}}, 'NextType': 9, 'NextID': 'End' },
            'Vague': { {{Hits}}, 'AbilityID': 'Transmit', 'AbilityPara': '3,x,1', {{Next}} },
            'Lift': { {{Hits}}, 'AbilityID': 'BackDown', 'AbilityPara': 'Gate,2,0.5', {{Next}} },
            'Stuck': { {{Hits}}, 'AbilityID': 'BackDown', 'AbilityPara': 'Nobody,2,0.5', {{Next}} },
            'Focus': { {{Hits}}, 'AbilityID': 'DepthOfField', 'AbilityPara': '1,2,3', {{Next}} },
            'Flash': { {{Hits}}, 'AbilityID': 'Lightning', 'AbilityPara': '1', {{Next}} },
            'Map': { {{Hits}}, 'AbilityID': 'ChapterMap', {{Next}} },
            'Stop': { {{Hits}}, 'AbilityID': 'EventStop', 'AbilityPara': '1', {{Next}} },
            'Rise': { {{Hits}}, 'AbilityID': 'EventNew', 'AbilityPara': '1,0' },
            'Replace': { {{Hits}}, 'AbilityID': 'EventNew', 'AbilityPara': '2,1' },
            'Unknown': { {{Hits}}, 'AbilityID': 'EventNew', 'AbilityPara': '99,0' },
            'Up': { {{Hits}}, 'AbilityID': 'Transmit', 'AbilityPara': '1,1,7' },
            'Down': { {{Hits}}, 'AbilityID': 'Transmit', 'AbilityPara': '2,2,7' },
            'Third': { {{Hits}}, 'AbilityID': 'Transmit', 'AbilityPara': '3,3,7' },
            'Home': { {{Hits}}, 'AbilityID': 'Transmit', 'AbilityPara': '4,0,7' }
            """);
        Table("SDLevelBattle", $$"""
            'Brawl': { 'BattleID': 'Brawl', 'Balance': 0, 'DropPackID': 'Weightless', {{Next}} },
            'Feast': { 'BattleID': 'Feast', 'Balance': 1, 'DropPackID': 'Weightless', {{Next}} }
            """);
        Table("SDChapterBattle", "'Brawl': { 'ID': 'Brawl' }");
        // 'NoShow' has no prefab. The actors named in the other rows must match names of groups in
        // Show.prefab, which are built from the array below.
        Table("SDLevelReel", $$"""
            'Show': { 'PrefabPath': 'Show.prefab', 'ActorName': 'self,element,Gate', {{Next}} },
            'Alone': { 'PrefabPath': 'Show.prefab', 'ActorName': 'boss', {{Next}} },
            'NoShow': { {{Next}} }
            """);
        // With a single $, doubled braces stand for the JSON's own and single ones insert, the
        // reverse of the tables above.
        Table("SDLevelDialogue", $"'Talk': {{ {Next} }}");
        Table("SDLevelChoice", $"'A': {{ 'ID': 'A', 'ChoicePackID': 'One', {Next} }}");
        Table("SDLevelDragButton", $"'A': {{ 'DragButtonPackID': 'Never', 'ConditionID': 'CheckField', {Next} }}");
        Table("SDLevelTrade", "'0': { }");
        Table("SDAltar", "'0': { }");
        Table("SDInterEventIndex", "'Glow': { 'FrameStart': '0' }");
        string[] actors = ["self", "element", "boss", "Gate"];
        string groups = string.Concat(actors.Select(static name => $"<Object name='{name}'><ActorGroup/></Object>"));
        Template("Show.prefab", $"<Object><Cutscene length='0.2'/><Object name='__GroupsRoot__'>{groups}</Object></Object>");
    }

    void WriteModels()
    {
        foreach (var (index, clip) in Clips.Index())
        {
            // The first three clips loop and the others play once, so a clip inserted among those
            // three would change which ones loop. Two equal keys hold the height still: 'Attack'
            // has index 4 and stays at 5, from which a test subtracts 1 to find the name again.
            Template($"{clip}.anim", $"""
                <AnimationClip loop='{(index < 3 ? "true" : "false")}'>
                  <tracks><i path='Pose' member='position'><y><key t='0' v='{index + 1}'/><key t='0.5' v='{index + 1}'/></y></i></tracks>
                </AnimationClip>
                """);
        }
        string states = string.Concat(Clips.Select(clip => $"<i name='{clip}' clip='{clip}.anim'/>"));
        Template("States.asset", $"<AnimatorController><layers><i><states>{states}</states></i></layers></AnimatorController>");
        Template("Bare.prefab", $"<Object>{Pose}</Object>");
        Template("Clips.prefab", $"<Object>{s_binding}</Object>");
        // The entries that begin with # refer to the objects 'Pose' and 'Collider' further down in
        // the same template, so the names have to agree.
        Template("Figure.prefab", $"""
            <Object>
              {s_binding}
              <KZPrefabNodeBindingComponent><nodes><i>#Pose</i></nodes></KZPrefabNodeBindingComponent>
              <KZPrefabShaderFinderComponent><_lAllRenderer><i>#Collider</i></_lAllRenderer></KZPrefabShaderFinderComponent>
              {Pose}
              <Object name='Collider'><CapsuleCollider/><Body isKinematic='true'/><MeshRenderer/></Object>
            </Object>
            """);
        // The rider is a whole figure of its own, with a second 'Pose' and 'Collider' below the
        // node.
        Template("Mounted.prefab", "<Object from='Figure.prefab'><Object name='ChildNode_Rider' from='Figure.prefab'/></Object>");
    }

    /// <summary>The trigger "Spark" lasts a third of a second.</summary>
    void WriteEffect()
    {
        // The trigger leads to the particle row of the same name, and that to the prefab, which is
        // bound to the node 'Pose' of a figure.
        Table("SDEffectTrigger", "'Spark': { 'ID': 'Spark', 'ParticleID': 'Spark' }");
        Table("SDParticleEffect", "'Spark': { 'ResPath': 'Spark.prefab', 'BindWay': 2, 'BindNodeName': 'Pose' }");
        Template("Spark.prefab", "<Object><ParticleSystem duration='0.33'/></Object>");
    }

    /// <summary>Apostrophes stand for quotation marks.</summary>
    void Table(string name, string rows) => _content[$"tables/{name}.txt"] = $"{{ {rows.Replace('\'', '"')} }}";

    /// <summary>
    /// Unlike in Table, the apostrophes stay, as XML accepts them around attributes.
    /// </summary>
    void Template(string file, string text) => _content["templates/" + file] = text;
}
