using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>Base of the tests that put characters on the two sides and let rules act on them, without the rest of a battle.</summary>
public abstract class BattleRulesGame : CharacterGame
{
    const int Slots = 4;

    protected BattleRulesGame(CharacterPackage package) : base(package)
    {
        for (int slot = 0; slot < Slots; slot++)
        {
            AddMarker(slot, isLeft: true);
            AddMarker(slot, isLeft: false);
        }
    }

    protected static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    /// <summary>The heroes that <see cref="Place"/> has made.</summary>
    protected Dictionary<char, KZCharacterBase> Heroes { get; } = [];

    protected static KZCharacterBase Join(int id, int slot, bool isLeft = true)
    {
        var character = isLeft ? Hero(id: id) : Factory.CreateMonsterWithId(id, usingDirectorApi: true)!;
        character.RecreateSkillList();
        character.runData.SetBattlePosition(slot);
        Battle.AddPlayer(character);
        return character;
    }

    /// <summary>Gives the battle a round that hasn't started.</summary>
    protected static KZGameBattleRound NewRound()
    {
        var round = new KZGameBattleRound();
        typeof(KZGameBattleMgr).GetProperty(nameof(Battle.curRound))!.SetValue(Battle, round);
        return round;
    }

    /// <summary>Starts a round. With equal speeds the first who joined has the first turn.</summary>
    protected static void StartTurn()
    {
        var round = NewRound();
        round.StartRound();
        round.TickRound(TestGame.Frame);
    }

    /// <summary>
    /// Puts heroes on the left side. The party has a character for each slot from the front: a letter names the hero, twice if the hero is
    /// big, and "." is a free slot. "aab." are the big hero a in front and b behind.
    /// </summary>
    protected void Place(string party)
    {
        foreach (char name in party.Where(char.IsLetter).Distinct())
        {
            bool isBig = party.Count(slot => slot == name) == 2;
            var hero = Heroes[name] = Join(isBig ? Ogre : Ann, party.IndexOf(name));
            hero.Transform.Position = Battle.GetBattleStandPosition(hero.runData.battleStandPos, isLeft: true, hero.runData.iBulk);
        }
    }

    /// <summary>The left side in the form of <see cref="Place"/>. "*" is a character that joined later, and "+" a dead one.</summary>
    protected string Drawn()
    {
        char[] slots = new string('.', Slots).ToCharArray();
        foreach (var hero in Battle.SelfRoundPlayers.Values)
        {
            var slot = (int)hero.runData.battleStandPos;
            var bulk = hero.runData.iBulk;
            char name = Heroes.FirstOrDefault(pair => pair.Value == hero, new('*', hero)).Key;
            if (hero.IsDeadState()) name = '+';
            for (int i = 0; slot >= 0 && i < bulk; i++) slots[slot + i] = name;
        }
        return new(slots);
    }

    /// <summary>Lets the round go on until everybody has arrived.</summary>
    protected static void EndMoves(KZGameBattleRound round)
    {
        for (int frame = 0; frame < 100 && (frame == 0 || round.nRoundState != 0); frame++) round.TickRound(TestGame.Frame);
        Assert.Equal(0, round.nRoundState);
    }

    /// <summary>
    /// The values of a character, of a skill's context and of the returned result that an action changes, with their new state, like
    /// "HP 90, draws 1". <see cref="Describe"/> lists them.
    /// </summary>
    protected static string Changes(KZCharacterBase character, Func<KZBattleSkillContext, KZBattleFunctionReturn?> act)
    {
        var context = new KZBattleSkillContext { triggerID = "Dread", iSourceId = character.instanceId };
        var before = Describe(character, context, null);
        var result = act(context);
        Registry.TickObjects(TestGame.Frame);
        var changes = Describe(character, context, result).Where(pair => before[pair.Key] != pair.Value);
        return string.Join(", ", changes.Select(pair => $"{pair.Key} {pair.Value}"));
    }

    static Dictionary<string, string> Describe(KZCharacterBase character, KZBattleSkillContext context, KZBattleFunctionReturn? result)
    {
        var data = character.runData;
        var values = new Dictionary<string, string>
        {
            ["HP"] = $"{data.iCurHp}",
            ["most HP"] = $"{data.iMaxHp}",
            ["healed"] = $"{data.analysis?.GetAnalysisValue(KZAnalysisType._ANALYSIS_DO_HEAL) ?? 0}",
            ["shield"] = $"{data.blockHp}",
            ["points"] = $"{data.iActionPoint}",
            ["omitted"] = $"{data.iDelayActionCount}",
            ["suffered"] = $"{context.sufferDamageRatio}",
            ["dealt"] = $"{context.shootDamageRatio}",
            ["buffs"] = string.Join(' ', data.buffContainer.GetExistBuffList().Select(buff => $"{buff.sBuffId} {buff.iCurLayer}")),
            ["skills"] = string.Join(' ', data.skillDataList.Select(
                skill => $"{skill.ID}:{skill.SelfPosition}/{skill.TargetPosition}:{skill.SkillTarget}:{skill.AoeTag}")),
            ["queued"] = string.Join(' ', (context.effectNodes ?? []).Select(
                tip => $"{tip.effectTipsID} {tip.parameter!.GetParam("pressure")}")),
        };
        for (var type = KZCharacterAttrType.Atk; type <= KZCharacterAttrType.Pressure; type++)
            values[$"{type}"] = $"{data.GetAttrTotalValue(type)}";
        values["draws"] = $"{Battle.sharedRandom.Draws}";
        values["tips"] = $"{result?.iTipsTag ?? 0}";
        return values;
    }

    /// <summary>The slots of a side are one unit apart.</summary>
    static void AddMarker(int slot, bool isLeft)
    {
        var place = new SceneObject();
        place.SetActive(false);
        place.Transform.Position = new(isLeft ? -slot : slot + 2, 0, 0);
        var marker = place.Add<KZLevelBattleAgent>();
        marker.Position = slot;
        marker.IsLeft = isLeft;
        place.SetActive(true);
    }
}
