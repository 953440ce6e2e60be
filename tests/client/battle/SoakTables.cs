/*
 * Builds a set of linked battle tables from one random source. Load is the way in: for each table
 * it parses the sample's rows, adds rows numbered from 0 and hands the merged JSON to the data
 * manager. Generated rows refer to one another by ids made from those numbers, such as C5, T40 or
 * B7, so a reference holds as long as its number lies below the count of its table. Kinds that
 * have to occur are dealt out by remainder, and many other cells are drawn. The draws share one
 * Random, so their order decides which tables a seed gives.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using System.Text.Json.Nodes;
using KZ;

namespace Tests.client.battle;

/// <summary>
/// Battle tables made at random, but without a faulty cell. Together their rows use every ability, check, phase, occasion, way to wear off
/// and moment of a passive skill. They join the sample's rows, and use its models, performances and tips.
/// </summary>
sealed class SoakTables(Random chance)
{
    /// <summary>The scripts look its drops up in the sample's table.</summary>
    public const string Battle = "BT_0001";

    /// <summary>
    /// The ids run from 1001 to 1012. The monster packs and the Link ability compute their ids from
    /// the same two numbers.
    /// </summary>
    public const int FirstCharacter = 1001, Characters = 12;

    /// <summary>
    /// The counts must be large enough for the cycles below: 18 checks go twice through 9
    /// conditions, 12 passives twice through 6 moments, and 35 buffs at least twice through 14
    /// kinds. With fewer triggers than abilities, the last abilities would get no row.
    /// </summary>
    const int Checks = 18, Triggers = 96, Buffs = 35, Skills = 24, Passives = 12, Packs = 6, Tags = 4;

    /// <summary>UnLink has no handler.</summary>
    public static readonly string[] Abilities = [.. Enum.GetNames<KZBattleAbility.AbilityType>().Where(static name => name != "UnLink")];

    /// <summary>The number of triggers, one of each ability, that show no words.</summary>
    static readonly int s_withoutTips = Abilities.Length;

    /// <summary>Buffs that act at once can't give others, because they might cause each other without end.</summary>
    static readonly string[] s_givingBuffs = ["BuffGive", "BuffMove"];

    /// <summary>
    /// The values that ExePhase may take. Passive goes through them by number, so A0 and A6 both
    /// get 1.
    /// </summary>
    static readonly int[] s_moments = [1, 4, 5, 6, 7, 8];

    /// <summary>
    /// Holds the text and not the parsed rows, because callers change what they get. It has to
    /// stand above s_performances, whose initializer already uses it: static fields are set in the
    /// order in which they are written.
    /// </summary>
    static readonly Dictionary<string, string> s_sampleRows = [];

    /// <summary>
    /// No performances are generated, so a skill can only name one that the sample has.
    /// </summary>
    static readonly string[] s_performances = [.. SampleRows("SDBattleReel").Select(static row => row.Key)];

    public void Load(StaticDataManager tables)
    {
        // The calls draw from the same Random one after the other, so moving or adding one changes
        // the later tables of a given seed. A row may name one of a table that is loaded further
        // down, as triggers do with buffs, because only the id is written here.
        Load(tables, "SDBattleCheck", Checks, Check);
        Load(tables, "SDBattleTrigger", Triggers, Trigger);
        Load(tables, "SDBattleBuff", Buffs, Buff);
        Load(tables, "SDBattleSkill", Skills, Skill);
        Load(tables, "SDPassiveSkill", Passives, Passive);
        Load(tables, "SDCharacter", Characters, Character);
        Load(tables, "SDItemProps", 4, Item);
        Load(tables, "SDChapterBattle", 1, _ => (Battle, new
        {
            ID = Battle, ShapeNum = chance.Next(5), MonsterID = Pack(), DropID = Any("0", "Drop_Remedy"),
            BTReelShow = Any("0", "0", "Opening,Closing"),
        }));
        // The battle caches the packs for the whole run, so they are the same for every seed. At least two of three fit into the last slot.
        Load(tables, "SDChapterMonster", 3 * Packs, static number => ($"{1000 + number}", new
        {
            SN = 1000 + number, MonsterID = $"P{number % Packs}", Weight = 10,
            CharactID = FirstCharacter + (number % Packs + number / Packs * 5) % Characters,
        }));
    }

    /// <summary>
    /// Gives each caller rows of its own: the file is read once, but its text is parsed at each
    /// call. If the parsed object were shared, rows added by one Load would still be there in the
    /// next.
    /// </summary>
    static JsonObject SampleRows(string table)
    {
        if (!s_sampleRows.TryGetValue(table, out string? text))
            s_sampleRows[table] = text = File.ReadAllText(Path.Join(SamplePackage.Source, "tables", table + ".txt"));
        return JsonNode.Parse(text)!.AsObject();
    }

    /// <summary>
    /// Merges the generated rows into the sample's. A row whose id the sample already has takes
    /// that row's place, and the others are kept.
    /// </summary>
    static void Load(StaticDataManager tables, string table, int count, Func<int, (string Id, object Row)> make)
    {
        var rows = SampleRows(table);
        for (int number = 0; number < count; number++)
        {
            var (id, row) = make(number);
            // The row is declared as object and written by its runtime type, so the property names
            // of the anonymous types become the names of the cells. The new node is also needed
            // for Item, whose row still belongs to another JSON object: a JsonNode can't have two
            // parents.
            rows[id] = JsonSerializer.SerializeToNode(row);
        }
        tables.LoadText(table, JsonSerializer.SerializeToUtf8Bytes(rows));
    }

    (string, object) Check(int number)
    {
        // The remainder is 0 to 8, so the condition is 1 to 9: C0 and C9 both get 1, and C17 gets
        // 9.
        var condition = (KZBattleCheck.ConditionType)(number % 9 + 1);
        // The form of the parameter depends on the condition. One that the switch doesn't name
        // gets the last arm, a trigger and two numbers, such as "T12,3,2".
        return ($"C{number}", new
        {
            ID = $"C{number}",
            ConditionTarget = From(1, 5),
            ConditionID = $"{condition}",
            ConditionPara = condition switch
            {
                KZBattleCheck.ConditionType.CheckTag => $"{From(0, 1)},{From(1, 2)},{Tag()}",
                KZBattleCheck.ConditionType.CheckHP => $"{Any(1, 3)},0.5",
                KZBattleCheck.ConditionType.CheckCrit => $"{From(0, 1)}",
                KZBattleCheck.ConditionType.CheckKill => $"{From(0, 2)},{From(0, 2)}",
                KZBattleCheck.ConditionType.CheckNPCTag => $"{From(0, 1)}|Marsh",
                KZBattleCheck.ConditionType.CheckBattlePosition => Places(),
                KZBattleCheck.ConditionType.CheckShape => $"{From(1, 3)},{From(1, 2)}",
                KZBattleCheck.ConditionType.CheckImmuneBuff => Tag(),
                _ => $"{AnyTrigger()},3,{From(1, 3)}",
            },
        });
    }

    (string, object) Trigger(int number)
    {
        string ability = AbilityOf(number);
        var (parameter, amount) = Parameters(ability);
        // A repeated choice is a weight: CheckID names a check one time in three, and
        // AbilityTarget is 0 three times in seven.
        return ($"T{number}", new
        {
            ID = $"T{number}",
            CheckID = Any("0", "0", $"C{chance.Next(Checks)}"),
            TriggerHitTag = ability == "Suicide" ? 0 : Any(0, 1, 1),
            TriggerHitRate = 0.3,
            AbilityTarget = Any(0, 0, 0, 1, 2, 4, 5),
            AbilityRange = Any(0, 0, 0, 0, 1, 2, 3),
            AbilityID = ability,
            AbilityPara = parameter,
            AbilityMultiplyPara = amount,
            SkillUIDynamicEvent = number < s_withoutTips ? "0" : Any("0", "1,Marked", "0,Poisoned|2,Miss"),
            BuffUIDynamicEvent = Any("0", "0,Dazed"),
            PreSkillShowID = Any("0", "0", "0", "Guarded"),
        });
    }

    (string Parameter, string Amount) Parameters(string ability)
    {
        // Both cells have to suit the ability and each other, so they are returned as a pair. Ids
        // are drawn below the generated counts, which keeps them from naming a missing row. An
        // ability without a case gets two empty cells.
        switch (ability)
        {
            case "BuffGive": return ($"B{chance.Next(Buffs)}", $"{From(1, 3)}");
            case "BuffRemove": return ($"{From(1, 2)},{Any("0", Tag())}", "");
            case "BuffMove": return ($"{From(1, 2)},{Tag()},{Any(0, 2, 4, 5)},{From(0, 3)}", "");
            case "ChangeBuffLayers": return ($"B{chance.Next(Buffs)},{From(1, 3)}", $"{From(0, 3)}");
            case "ImmuneBuff": return (Tag(), "");
            case "GiveBlock": return ("", $"{From(5, 40)}");
            case "HpPlus": return ("", Any("5,15,0", "-12,-4,0", "8,8,0", "0,0,0.2", "0,0,-0.1", "-9,-3,0.05"));
            case "Vampire": return Any(("1", "10"), ("2", "0.5"));
            case "OmitAction" or "ExtraAction": return ("", "1");
            case "ChangePressure": return Any(("1", "10"), ("2", "0.5"), ("3", "20"));
            case "SufferDamageRatio" or "ShootDamageRatio": return ("", Any("0.2", "-0.1"));
            case "ChangeAttr":
                string attribute = Any("HP", "Atk", "Hit", "HitRes", "Crit", "CritRes", "Spd");
                // The number behind the attribute and the amount are picked together, so 2 comes
                // with 0.5 or 1.5 but never with 4 or -4.
                return Any(($"{attribute},1", Any("4", "-4")), ($"{attribute},2", Any("0.5", "1.5")), ($"{attribute},3", "30"));
            case "SkillHitDataChange": return ($"{From(0, 2)},{From(0, 1)},{From(0, 1)}", "");
            case "SkillDataChange": return ($"{AnySkill()}|{Places()}|{Places()}|{From(1, 4)}|{From(0, 1)}", "");
            // S0 stays in the list because it is sure to be usable from all four positions.
            case "ChangeSkillList": return ($"S0,{AnySkill()},{AnySkill()}", "");
            case "KnockMove": return ($"{From(-3, 3)}", "");
            case "Shuffle": return ($"{From(0, 3)}", "");
            case "Summon": return ($"{Pack()},1", "");
            case "DeSummon": return ("1", "");
            // The inner Any adds a second pack half of the time, which gives "2|P1" or "2|P1|P4".
            case "Call": return ($"{From(0, 4)}|{Pack()}{Any("", $"|{Pack()}")}", "");
            case "Link": return ($"{FirstCharacter + chance.Next(Characters)}", "");
            case "AniChange": return (Any("1,Idle,Battle_Idle", "1,GetHit,GetHit", "0,Idle,0", "0,GetHit,0"), "");
            case "ChangeFog": return ("GoldMist", "");
            default: return ("", "");
        }
    }

    (string, object) Buff(int number)
    {
        // Of 14 buffs, two act at once, seven in a phase and five on an occasion.
        int kind = number % 14;
        bool isImmediate = kind < 2;
        // Just one of ExeType, Phase and Opportunity is not 0. Kinds 2 to 8 become phases 1 to 7,
        // and kinds 9 to 13 become occasions 1 to 5, so B23 has kind 9 and Opportunity 1. As 7
        // divides 14, a kind always has the same ReduceType, here 2.
        return ($"B{number}", new
        {
            ID = $"B{number}", Name = $"Buff {number}", Disc = "<@Layer>",
            ExeType = isImmediate ? 1 : 0,
            Phase = kind is >= 2 and < 9 ? kind - 1 : 0,
            Opportunity = kind >= 9 ? kind - 8 : 0,
            CheckID = Any("0", "0", $"C{chance.Next(Checks)}"),
            SingleTriggerID = AnyTrigger(isImmediate),
            LayersTriggerID = Any("0", AnyTrigger(isImmediate)),
            ReduceType = number % 7,
            AfterBattleHandle = From(0, 3),
            Tag = Tag(),
            HPEffectID = "Damage,Heal",
            BufEffectID = Any("0", "Mark_Poison", "Mark_Stun"),
            BufEffectStatus = Any("0", "0", "Stun"),
            BufIconShowID = Any("0", "0", "0", "Guarded"),
            BufIconType = 2,
            BufIconID = Any("Poisoned", "Dazed", "Marked"),
        });
    }

    (string, object) Skill(int number) => ($"S{number}", new
    {
        ID = $"S{number}", SkillNumber = 1, SkillType = 1, SkillName = $"Skill {number}", SkillIntro = "", SkillIcon = "Wren_Bolt",
        // The first one can always be used, so that a battle gets on.
        SelfPosition = number == 0 ? "1,2,3,4" : Places(),
        TargetPosition = number == 0 ? "1,2,3,4" : Places(),
        SkillTarget = number == 0 ? 1 : Any(1, 1, 1, 2, 3, 4),
        AoeTag = Any(0, 0, 1),
        AtkMod = number == 0 ? 1 : Any(0, 0.5, 1),
        HitCounts = From(1, 3),
        SkillHitType = From(0, 2),
        SkillHit = 0.9, SkillCrit = 0.2, CritDmgMod = 1.5,
        SelfTriggerID = Any("0", "0", AnyTrigger()),
        PreTriggerID = Any("0", "0", AnyTrigger()),
        TriggerID = Any("0", AnyTrigger()),
        AfterDamageTriggerID = Any(AnyTrigger(), $"{AnyTrigger()},{AnyTrigger()}"),
        ExprID = Any(s_performances),
        HPEffectID = "Damage,Heal,Crit,Shield",
    });

    (string, object) Passive(int number) => ($"A{number}", new
    {
        ID = $"A{number}", ExePhase = s_moments[number % s_moments.Length], ExeTag = From(0, 4),
        CheckID = Any("0", $"C{chance.Next(Checks)}"),
        EXERate = 1, TriggerID = AnyTrigger(), SkillName = $"Passive {number}", SkillIntro = "", SkillIcon = "Wren_Kindling",
    });

    (string, object) Character(int number)
    {
        int id = FirstCharacter + number;
        // Fighters 0, 4 and 8 have shape 2. The three members of a pack lie 5 apart, which is 1
        // apart modulo 4, so at most one of them is that large: P3 has fighters 3, 8 and 1. Skills
        // holds S0 and one to three others, since Distinct drops repeated draws.
        return ($"{id}", new
        {
            ID = id, Name = $"Fighter {number}", Type = 1,
            ModleID = Any(101, 102, 103, 104, 105, 201, 202, 203, 204),
            Shape = number % 4 == 0 ? 2 : 1,
            MoveRange = Any("3,1", "2", "1,3"),
            SkillAiStrategy = From(0, 1),
            NPCTag = Any("", "Marsh"),
            MaxHP = From(40, 160), Atk = From(12, 30), Spd = From(1, 16), Hit = 1, HitRes = 0, Crit = 0.05, CritRes = 0,
            MaxActionPoint = Any(1, 1, 1, 2),
            Skills = $"S0,{string.Join(',', Enumerable.Range(0, 3).Select(_ => AnySkill()).Distinct())}",
            AllSkills = string.Join(',', Enumerable.Range(0, Skills).Select(static skill => $"S{skill}")),
            PassiveSkills = Any("0", $"A{chance.Next(Passives)}"),
            BornBuffs = Any("0", $"B{chance.Next(Buffs)}"),
        });
    }

    (string, object) Item(int number)
    {
        // Only the trigger of the sample's item is changed. The sample must have the items 1 to 4,
        // because setting a cell of a missing row would throw.
        var row = SampleRows("SDItemProps")[$"{number + 1}"]!;
        // An item that is used on nobody has no target over which a tip could appear.
        row["Trigger"] = $"T{chance.Next(s_withoutTips)}";
        return ($"{number + 1}", row);
    }

    /// <summary>
    /// Trigger and AnyTrigger both ask here, so AnyTrigger knows what a trigger does without
    /// looking at its row.
    /// </summary>
    static string AbilityOf(int trigger) => Abilities[trigger % Abilities.Length];

    string AnyTrigger(bool givesNoBuff = false)
    {
        int number;
        // Draws again while the trigger would hand a buff on. This ends because other abilities
        // have triggers too.
        do number = chance.Next(Triggers);
        while (givesNoBuff && s_givingBuffs.Contains(AbilityOf(number)));
        return $"T{number}";
    }

    /// <summary>
    /// Never S0, which the lists of skills put in front themselves and so don't hold twice.
    /// </summary>
    string AnySkill() => $"S{From(1, Skills - 1)}";

    string Pack() => $"P{chance.Next(Packs)}";

    string Tag() => $"Tag{chance.Next(Tags)}";

    string Places() => Any("1,2,3,4", "1,2", "3,4", "2,3,4", "1");

    /// <summary>
    /// Both ends are included, while the upper bound of Next is not, hence the 1: From(0, 3) gives
    /// 0, 1, 2 or 3.
    /// </summary>
    int From(int least, int most) => chance.Next(least, most + 1);

    /// <summary>
    /// The choices are all evaluated before one is picked, so Any("0", AnyTrigger()) also draws a
    /// trigger when it returns "0".
    /// </summary>
    T Any<T>(params T[] choices) => choices[chance.Next(choices.Length)];
}
