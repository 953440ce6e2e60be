/*
 * Checks how the party rearranges itself after a switch, a push or a death. Place builds the party
 * from a string, the round makes one move, EndMoves finishes it, and the result is compared as a
 * string and by each hero's position.
 */
using KZ;
using Xunit;

namespace Tests;

public class RoundMoveTests(CharacterPackage package) : BattleRulesGame(package)
{
    // Place explains how the party is written.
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
            case ["switch", var source, var target]: round.DoSwitchPosMoving(Heroes[source[0]], Heroes[target[0]]); break;
            // A positive offset pushes towards the end of the string, a negative one towards its
            // start. Pushing a by 9 in "abc." gives "bca.", as the empty slot stays last.
            case ["push", var pushed, var offset]: round.DoInsertMoving(Heroes[pushed[0]], int.Parse(offset), hasSkillReturn: true); break;
            case ["lose", var dead]:
                // The hero must be gone first, because DoDeadMoving closes the gap left behind.
                Battle.SelfRoundPlayers.Remove(Heroes[dead[0]].instanceId);
                round.DoDeadMoving();
                break;
        }
        EndMoves(round);

        Assert.Equal(after, Drawn());
        foreach (var hero in Battle.SelfRoundPlayers.Values)
        {
            // A hero of bulk 2 on slot 1 fills slots 1 and 2, so its middle is at -1.5.
            float middle = -(int)hero.runData.battleStandPos - (hero.runData.iBulk - 1) / 2f;
            Assert.Equal(middle, hero.Transform.Position.x, 0.001f);
        }
    }
}
