using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public class RoundMoveTests : CharacterGame
{
    const int Slots = 4;

    readonly Dictionary<char, KZCharacterBase> _heroes = [];

    public RoundMoveTests(CharacterPackage package) : base(package)
    {
        for (int slot = 0; slot < Slots; slot++) AddMarker(slot);
    }

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    // The party from the front: a letter for each slot, and two for a big hero.
    [Theory]
    [InlineData("abcd", "switch c a", "cabd")]
    [InlineData("abcd", "switch a c", "bcad")]
    [InlineData("aabc", "switch a c", "bcaa")]
    [InlineData("aabc", "switch c a", "caab")]
    [InlineData("abbc", "switch b a", "bbac")]
    [InlineData("abcd", "push a 2", "bcad")]
    [InlineData("abc.", "push a 9", "bca.")]
    [InlineData("abcd", "push c -1", "acbd")]
    [InlineData("aabc", "push a 1", "baac")]
    [InlineData("aabc", "push c -2", "caab")]
    [InlineData("abcd", "push a -1", "abcd")]
    [InlineData("abbc", "lose a", "bbc.")]
    [InlineData("aabc", "lose a", "bc..")]
    [InlineData("abcd", "lose d", "abc.")]
    public void Everybody_moves_to_a_slot_of_their_own(string before, string move, string after)
    {
        Place(before);
        var round = new KZGameBattleRound();
        switch (move.Split(' '))
        {
            case ["switch", var source, var target]: round.DoSwitchPosMoving(_heroes[source[0]], _heroes[target[0]]); break;
            case ["push", var pushed, var offset]: round.DoInsertMoving(_heroes[pushed[0]], int.Parse(offset), hasSkillReturn: true); break;
            case ["lose", var dead]:
                Battle.SelfRoundPlayers.Remove(_heroes[dead[0]].instanceId);
                round.DoDeadMoving();
                break;
        }
        for (int frame = 0; frame < 100 && (frame == 0 || round.nRoundState != 0); frame++) round.TickRound(TestGame.Frame);

        Assert.Equal((0, after), (round.nRoundState, Drawn()));
        foreach (var hero in Battle.SelfRoundPlayers.Values)
        {
            float middle = -(int)hero.runData.battleStandPos - (hero.runData.iBulk - 1) / 2f;
            Assert.Equal(middle, hero.Transform.Position.x, 0.001f);
        }
    }

    /// <summary>Slots are one unit apart, and the front one is at 0.</summary>
    static void AddMarker(int slot)
    {
        var place = new SceneObject();
        place.SetActive(false);
        place.Transform.Position = new(-slot, 0, 0);
        var marker = place.Add<KZLevelBattleAgent>();
        marker.Position = slot;
        marker.IsLeft = true;
        place.SetActive(true);
    }

    void Place(string party)
    {
        foreach (char name in party.Where(char.IsLetter).Distinct())
        {
            bool isBig = party.Count(slot => slot == name) == 2;
            var hero = _heroes[name] = Hero(id: isBig ? Ogre : Ann);
            hero.runData.SetBattlePosition(party.IndexOf(name));
            hero.Transform.Position = Battle.GetBattleStandPosAgent(hero.runData.battleStandPos, isLeft: true, hero.runData.iBulk)!.Transform.Position;
            Battle.SelfRoundPlayers.Add(hero.instanceId, hero);
        }
    }

    string Drawn()
    {
        char[] slots = new string('.', Slots).ToCharArray();
        foreach (var (name, hero) in _heroes)
            for (int i = 0; i < hero.runData.iBulk && Battle.SelfRoundPlayers.ContainsKey(hero.instanceId); i++)
                slots[(int)hero.runData.battleStandPos + i] = name;
        return new(slots);
    }
}
