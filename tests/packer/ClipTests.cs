/*
 * Packs an animation clip, a controller and two prefabs written as XML, and plays them in a
 * TestGame. The same clip runs once through an Animator at double speed and once through a
 * ClipPlayer at normal speed, so the two copies must differ after the same game time.
 */
using Engine;
using Xunit;

namespace Tests;

public sealed class ClipTests
{
    [Fact]
    public void Clips_and_controllers_written_by_hand_play_in_the_game()
    {
        using var content = new TemporaryContent
        {
            ["templates/Resources/Open.anim"] = """
                <AnimationClip legacy="true">
                  <tracks>
                    <i path="Door" member="rotation"><y><key t="0" v="0"/><key t="1" v="90"/></y></i>
                    <i path="Lamp" member="active"><x><key t="0" v="0"/><key t="0.5" v="1"/></x></i>
                  </tracks>
                </AnimationClip>
                """,
            ["templates/Resources/Gate.asset"] = """
                <AnimatorController>
                  <layers><i><states><i name="Open" clip="Resources/Open.anim" speed="2"/></states></i></layers>
                </AnimatorController>
                """,
            ["templates/Resources/Gate.prefab"] = """
                <Object name="Gate">
                  <Animator controller="Resources/Gate.asset"/>
                  <Object name="Door"/>
                  <Object name="Lamp" active="false"/>
                </Object>
                """,
            ["templates/Resources/Hatch.prefab"] = """
                <Object name="Hatch">
                  <ClipPlayer clip="Resources/Open.anim"/>
                  <Object name="Door"/>
                  <Object name="Lamp"/>
                </Object>
                """,
        };
        content.Pack();
        using var game = new TestGame(options => options with { Package = content.Package });
        var gate = SceneObject.Copy(Resources.Load<SceneObject>("Gate")!).Transform;
        var hatch = SceneObject.Copy(Resources.Load<SceneObject>("Hatch")!).Transform;
        game.Step(2, 0.25f);
        // The clip turns the door 90 degrees in one second. The expected angles put the hatch at
        // 0.25 s (22.5 degrees) and the gate, at speed 2, at 0.5 s (45 degrees).
        Assert.True(gate.Find("Door")!.LocalRotation == Quaternion.Euler(0, 45, 0));
        Assert.True(hatch.Find("Door")!.LocalRotation == Quaternion.Euler(0, 22.5f, 0));
        // The gate has reached the lamp's key at 0.5 s and the hatch has not. The prefabs start
        // the lamps the other way round, so both states must come from the clip.
        Assert.Equal((true, false), (gate.Find("Lamp")!.Object.Active, hatch.Find("Lamp")!.Object.Active));
        var player = hatch.Get<ClipPlayer>()!;
        // The clip's name comes from its file, and its length from the latest key, the door's at 1
        // s.
        Assert.Equal((true, false, 1), (player.Clip!.Legacy, player.Clip.Loops, player["Open"]!.Length));
    }
}
