/*
 * Tests that the chapter ticker is disabled while a battle runs, enabled once it stops, and usable
 * after being destroyed and created again.
 */
using Engine;
using KZ;
using Xunit;

namespace Tests;

public sealed class ChapterTickerTests(SamplePackage sample) : ArenaGame(sample)
{
    [Fact]
    public void It_rests_during_a_battle_and_can_be_made_anew_in_one_frame()
    {
        // No step separates the three calls, so the lookup by name has to find the second ticker.
        KZGameChapterBooter.CreateChapterTiker();
        KZGameChapterBooter.DestroyChapterTiker();
        KZGameChapterBooter.CreateChapterTiker();
        var ticker = SceneObject.Find("_ChapterTiker")!.Get<KZGameChapterTiker>()!;
        Game.Step();
        Assert.True(ticker.ActiveAndEnabled);

        Attach(Bram, 0);
        StartBattle();
        Assert.False(ticker.Enabled);
        Battle.StopBattle();
        Assert.True(ticker.Enabled);

        EnterArena();
        KZGameChapterBooter.CreateChapterTiker();
        Assert.NotNull(SceneObject.Find("_ChapterTiker"));
    }
}
