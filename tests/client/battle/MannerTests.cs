/*
 * Plays each listed battle twice with the same party, first with the sensible choices of
 * BattlePlayer and then with PassingChoice, and judges the result by the heroes who are left in
 * the battle.
 */
using System.Linq;
using Engine;
using KZ;
using Player;
using Xunit;

namespace Tests;

/// <summary>The sample's ordinary fights can be won, though not unhurt, and a player who does nothing loses them.</summary>
public sealed class MannerTests(SamplePackage sample) : ArenaGame(sample)
{
    const int Tolle = 104;

    [Theory]
    [InlineData("BT_0001", Bram, Tolle, Isa, Wren)]
    [InlineData("BT_Lights", Bram, Tolle, Isa, Wren)]
    [InlineData("BT_Ambush", Wren, Isa, Tolle, Bram)]
    [InlineData("BT_Ferry", OldMoss, Isa, Wren)]
    public void A_sensible_player_wins_hurt_and_a_passing_one_loses(string battle, params int[] party)
    {
        foreach (bool isSensible in new[] { true, false })
        {
            int slot = 0;
            foreach (int hero in party)
            {
                Attach(hero, slot);
                // Shape is the number of slots a hero fills. With shapes 2, 1 and 1 the heroes
                // start on slots 0, 2 and 3.
                slot += SDCharacter.GetElement(hero)!.Shape;
            }
            StartBattle(battle);
            float end = Time.Now + 900;
            Assert.True(new BattlePlayer(Game).Fight(() => Time.Now > end, isSensible ? null : BattlePlayer.PassingChoice));
            var heroes = Battle.SelfRoundPlayers.Values;
            Assert.Equal(isSensible, heroes.Any());
            // The fallen are no longer among the round players, so a smaller party counts as hurt
            // too.
            if (isSensible) Assert.True(heroes.Count < party.Length || heroes.Any(static hero => hero.runData.fHpPercent < 1));
            Battle.StopBattle();
        }
        Assert.Empty(Game.Errors);
    }
}
