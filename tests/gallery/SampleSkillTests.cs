/*
 * Plays every skill of the element map in each outcome, cast from the left and from the right, in
 * one game that is kept for all combinations. After each play it checks the events heard, then
 * compares figures, camera and time scale with their state before. Because the stage is reused,
 * Reset must come before that state is noted, or the remains of one skill would be taken for the
 * start of the next.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Reel.ActionClips;
using Xunit;
using static KZ.GalleryReels;

namespace Tests.gallery;

/// <summary>Plays the sample's skills with the figures of the scene "gallery/cutscenes".</summary>
public sealed class SampleSkillTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>Enough time for the longest skill, with the flinch or death that it causes.</summary>
    const float Seconds = 3.5f;

    /// <summary>
    /// 30 frames per second give 105 frames a play, 8 give 28 frames of 0.125 s. The long frames
    /// show whether a skill still ends cleanly when single moments are skipped.
    /// </summary>
    [Theory]
    [InlineData(30)]
    [InlineData(8)]
    public void Every_skill_plays_in_each_outcome_on_both_sides_and_leaves_the_stage_as_it_was(int framesPerSecond)
    {
        using var game = new TestGame(options => options with { Package = sample.File, Scene = "gallery/cutscenes", Debug = true });
        game.Step(5);
        var page = SceneObject.FindFirst<SkillsPage>()!;
        var figures = SceneObject.FindAll<KZCharacterBase>();
        var sides = figures.ToLookup(figure => figure.isLeftSide);
        var heard = new List<ActorEventType>();
        var reels = new GalleryReels(figures) { Heard = (_, type, _) => heard.Add(type) };
        foreach (var skill in SDBattleReel.GetStrEleMap()!.Keys)
        {
            // A skill for which the page has no recipe is played with the default values of a new
            // one.
            var recipe = page.recipes.Find(recipe => recipe.id == SDSkillPerformance.GetElement(skill)?.ReelID) ?? new();
            foreach (var outcome in Enum.GetValues<Outcome>())
            {
                foreach (var isLeft in (bool[])[true, false])
                {
                    var what = $"{skill}, {outcome}, {(isLeft ? "a hero's" : "a foe's")}";
                    heard.Clear();
                    // Targets stand on the caster's side for a friendly skill and opposite
                    // otherwise. A left caster with a hostile skill gives true == false, hence the
                    // right side; a right caster with a friendly one gives false == true, the
                    // right side again.
                    KZCharacterBase[] targets = [.. sides[isLeft == recipe.isForFriends].Take(recipe.targets)];
                    // Friends and missed foes must not be hit, yet numbers are expected in every
                    // outcome.
                    var isHit = !recipe.isForFriends && outcome != Outcome.Miss;
                    // Figures that a skill has killed don't return to their places.
                    var staying = outcome == Outcome.Kill && isHit ? figures.Except(targets) : figures;
                    reels.Reset();
                    var before = StateOf(staying);
                    reels.PlaySkill(skill, sides[isLeft].First(), targets, outcome);
                    game.Step((int)(Seconds * framesPerSecond), 1f / framesPerSecond);

                    Assert.True(heard.Contains(ActorEventType.GetHitTips), $"{what}: no numbers");
                    Assert.True(heard.Contains(ActorEventType.GetHit) == isHit, $"{what}: {(isHit ? "nobody is" : "somebody is")} hit");
                    Assert.True(StateOf(staying) == before, $"{what}: {StateOf(staying)} after {before}");
                    Assert.True(game.Errors.Length == 0, $"{what}: {game.Errors.FirstOrDefault()}");
                }
            }
        }

        // Writes the state as text with three decimals, so tiny rounding differences don't count
        // and a failure can print both states as they were compared.
        static string StateOf(IEnumerable<KZCharacterBase> figures) => string.Join(' ', [
            .. figures.Select(figure => Round(figure.Transform.Position)),
            $"camera {Round(DirectorCamera.position)} {DirectorCamera.fieldOfView:0.000}",
            $"time {Time.Scale}",
        ]);

        static string Round(Vector3 place) => $"{place.x:0.000} {place.y:0.000} {place.z:0.000}";
    }
}
