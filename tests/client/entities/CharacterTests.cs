/*
 * Tests what a character does outside its state machine: playing clips on its models and children,
 * changing models, taking part in cutscenes, sharing run data, running a behavior tree and being
 * challenged as a monster. Many tests run both with and without a playable graph, because the two
 * ways of animating answer some questions differently. Calls change the character at once or
 * prepare the next frame, so a step usually stands between an action and its check. Several tests
 * call InitAvatar or a create method a second time to prove that repeating the setup neither
 * duplicates nor steals anything.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using GNBehaviorTree;
using KZ;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests;

public class CharacterTests(CharacterPackage package) : CharacterGame(package)
{
    /// <summary>
    /// The speed is set after the clip has started and must still count. At half speed Attack is
    /// unfinished after 28 frames and finished after 32, so it lasts about 30 frames or one second,
    /// which makes it about half a second long at full speed.
    /// </summary>
    [Theory]
    [InlineData(true, Ann)]
    [InlineData(true, Ogre)]
    [InlineData(false, Ann)]
    public void A_clip_is_finished_after_its_length_at_the_speed_that_was_set(bool graph, int id)
    {
        var hero = Hero(graph, id);
        Step(10);
        hero.RunStateAnim("Attack", 0, doSetInput: true);
        hero.SetAnimSpeed(0.5f);
        Step(28);
        Assert.Equal(("Attack", false), (Shown(hero.prefabTrans), hero.IsFinishedAnim("Attack")));
        // The graph doesn't report Attack as running and calls a clip that isn't playing finished.
        // Without the graph both answers are the opposite.
        Assert.Equal(!graph, hero.IsRunningStateAnim("Attack"));
        Assert.Equal(graph, hero.IsFinishedAnim("Common_Dead"));
        Step(4);
        Assert.True(hero.IsFinishedAnim("Attack"));

        hero.RunStateAnim("Common_Move", 0, doSetInput: true);
        Step(40);
        // The move clip loops, so it isn't finished even after 40 frames.
        Assert.False(hero.IsFinishedAnim("Common_Move"));

        // An unknown clip logs an error, shows idle and counts as finished, so code that waits for
        // its end isn't stuck. CouldRunStateAnim rejects the name only when there is a graph.
        hero.RunStateAnim("Juggle", 0, doSetInput: true);
        Step();
        AssertErrors("Juggle is null");
        Assert.Equal(("Common_Idle", true), (Shown(hero.prefabTrans), hero.IsFinishedAnim("Juggle")));
        Assert.Equal(!graph, hero.CouldRunStateAnim("Juggle"));

        // With a graph, a clip that isn't set as input has no visible effect. Without one it plays
        // anyway.
        hero.RunStateAnim("Attack", 0, doSetInput: false);
        Step();
        Assert.Equal(graph ? "Common_Idle" : "Attack", Shown(hero.prefabTrans));
    }

    [Theory]
    [InlineData(true, "Figure", 1)]
    [InlineData(true, "Bare", 2)]
    [InlineData(false, "Figure", 1)]
    public void After_a_change_of_model_the_new_one_is_animated_and_the_old_one_idles(bool graph, string template, int modelId)
    {
        var hero = Hero(graph);
        var old = hero.prefabTrans!;
        var changed = Model(template).Transform;
        hero.blurHelper = hero.Object.Add<ScreenBlurHelper>();
        hero.MoveByDir(1, 0, 0, 1);
        Step(6);
        hero.SetPrefabTrans(modelId, changed);
        Step(6);
        Assert.Equal(("Common_Idle", "Common_Move"), (Shown(old), Shown(changed)));
        // Offset 0 is the current model, 1 the one before it, and an offset beyond the last model
        // gives null.
        Assert.Equal([changed, old, null], Enumerable.Range(0, 3).Select(hero.GetPrefabTransByOffset));
        Assert.Equal(template == "Figure" ? changed.Find("Pose") : null, hero.FindBindNodeByName("Pose"));
        Assert.Same(changed.Get<KZPrefabShaderFinderComponent>(), hero.GetShaderFinderComponent());
        Assert.Same(changed, hero.blurHelper.applyTransform);

        // In the rows with model ID 1 both models were given under that ID, and the lookup must
        // return the older one. Going back also makes it the first child again, which the last
        // line checks.
        hero.SetPrefabTrans(1, hero.GetPrefabtransByModelID(1)!);
        Step(6);
        Assert.Equal(("Common_Move", "Common_Idle"), (Shown(old), Shown(changed)));
        Assert.Same(old, hero.Transform.GetChild(0));
    }

    [Theory]
    [InlineData(3, "ChildNode_1/Figure ChildNode_2/Bare")]
    [InlineData(4, "ChildNode_Rider")]
    [InlineData(5, "ChildNode_1/Figure ChildNode_2/Figure")]
    public void Children_use_the_nodes_of_the_model_only_when_their_number_fits_and_play_along(int id, string paths)
    {
        var hero = Hero(id: id);
        var models = paths.Split(' ').Select(hero.prefabTrans!.Find).ToArray();
        Assert.Equal(models.Length, hero.ChildCharacters.Count);
        // The number of nodes must equal the number of children, so nodes of the model that don't
        // fit may not stay beside the ones that were made.
        Assert.Equal(models.Length, EngineUtils.FindGameObjectsInChildren(hero.prefabTrans.Object, "ChildNode").Count);
        Assert.True(hero.ChildCharacters[0].IsFinishedAnim("Common_Idle"));
        hero.RunStateAnim("Attack", 0, doSetInput: true);
        // Speed 0 has to reach the children too. At full speed Attack would be over after about 15
        // frames, so 20 frames tell the difference.
        hero.SetAnimSpeed(0);
        Game.Step(20);
        Assert.False(hero.ChildCharacters[0].IsFinishedAnim("Attack"));

        // This is done when a hero is attached again.
        hero.InitAvatar();
        Assert.Equal(models.Length, hero.ChildCharacters.Count);
        // A child whose graph was destroyed must still follow each clip of its parent.
        hero.ChildCharacters[0].DestroyPlayableGraph();
        Step();
        foreach (string clip in (string[])["Attack", "Common_Move", "Common_Idle"])
        {
            hero.RunStateAnim(clip, 0, doSetInput: true);
            Step();
            Assert.All(models, model => Assert.Equal(clip, Shown(model)));
        }
    }

    [Fact]
    public void Characters_and_children_can_act_in_cutscenes()
    {
        var hero = Hero(id: 4);
        List<(ActorEventType, string?)> heard = [];
        hero.reelEvents = (type, param) => heard.Add((type, param));
        // Character 4 has a child, so this visits both. Each actor must find the node below its
        // own animator and not that of the other.
        foreach (var actor in hero.GetAllBelow<ReelActorEventInterface>())
        {
            actor.OnStatePlayAnimatorStateClip("Attack", isEnter: true, 0);
            Assert.Same(((Component)actor).GetBelow<Animator>()!.Transform.Find("Pose"), actor.FindBindNodesByGroupName("Pose")!.Single());
        }
        hero.OnReelEvent(ActorEventType.GetHit, "hard");
        Assert.Equal([(ActorEventType.GetHit, "hard")], heard);
    }

    [Theory]
    [InlineData(0, 1, false, -60)]
    [InlineData(3, 1, false, 0)]
    [InlineData(0, 2, false, -20)]
    [InlineData(0, 2, true, 0)]
    public void The_depth_offset_follows_the_slot_of_a_narrow_character(int slot, int bulk, bool reset, float offset)
    {
        var hero = Hero();
        hero.runData.SetBattlePosition(2);
        // This first call leaves an offset for the second to change. Slots 0 and 3 give -60 and 0,
        // which fits 20 per slot and so -20 for slot 2. With bulk 2 the second call leaves that
        // -20 in place although the slot is now 0, while a reset clears it whatever the bulk.
        hero.DoSetPixelDepth(isReset: false);
        hero.runData.SetBattlePosition(slot);
        hero.runData.iBulk = bulk;
        hero.DoSetPixelDepth(reset);
        var block = new PropertyBlock();
        hero.GetBelow<Renderer>()!.GetBlock(block);
        Assert.Equal(offset, block.GetFloat("_PixelDepthOffset"));
    }

    [Fact]
    public void A_push_on_the_body_moves_the_character_but_not_in_depth()
    {
        var hero = Hero();
        var body = hero.CurCollider!.Transform;
        body.LocalPosition = new(1, 2, 3);
        // The body's local offset is handed to the character without its depth, and the body goes
        // back to zero. If it stayed, the same push would count again in the next frame.
        Step(2);
        Assert.Equal((new Vector3(1, 2, 0), Vector3.Zero), (hero.Transform.Position, body.LocalPosition));

        // A physics body on the character's own object doesn't move it.
        hero.Object.Add<Body>().IsKinematic = true;
        // InitAvatar looks for the body again. If it took the one on the character itself, the
        // character's own position would count as a push and move it further.
        hero.InitAvatar();
        Step(2);
        Assert.Equal(new(1, 2, 0), hero.Transform.Position);
    }

    [Fact]
    public void Only_the_holder_releases_the_run_data()
    {
        var data = Record();
        var older = Factory.CreateMateWithID(data, true)!;
        var buffs = older.buffContainer;
        data.RefreshPos(2);
        var newer = Factory.CreateMateWithID(data, true)!;
        // Both mates use the same run data, so the buff container taken from the older one now
        // names the newer as its holder.
        Assert.Equal((newer, 2), (buffs.holder, (int)newer.runData.battleStandPos));
        Step();
        // Clearing and destroying the older mate must not touch what the newer one has taken over,
        // neither the holder nor the entry in the registry. Only when the holder itself is
        // destroyed does the data lose it.
        older.ClearCharacter();
        Assert.Empty(older.CurAnimator!.Outputs);
        SceneObject.DestroyNow(older.Object);
        Step();
        Assert.Same(newer, data.runtimeData.holder);
        Assert.Same(newer, Registry.GetEntityByInstId(data.iInstanceID));
        SceneObject.DestroyNow(newer.Object);
        Assert.Null(data.runtimeData.holder);
    }

    [Fact]
    public void A_tree_ticks_in_its_characters_turn_until_another_takes_its_place()
    {
        var ogre = Factory.CreateMonsterWithId(Ogre, true)!;
        ogre.SDData.AIID = "Tree";
        ogre.CreateAIAgent();
        var agent = ogre.GetBelow<BehaviorTreeAgent>()!;
        Assert.Same(ogre, agent.context.Get<KZCharacterBase>("holder"));
        // The tree logs an error when it executes, which makes its ticks visible. It stays silent
        // before RunRoundAI, logs once in the character's turn and is silent again after
        // FinishRunRoundAI.
        Game.Step(4);
        AssertErrors();
        ogre.RunRoundAI();
        Game.Step(4);
        AssertErrors("execute error");
        ogre.FinishRunRoundAI();
        Game.Step(4);
        AssertErrors();

        // Creating the AI again keeps the agent, while ChangeAI replaces it. The step after each
        // change lets the old agent go, so that exactly one remains at the end.
        ogre.CreateAi(ogre.SDData);
        Assert.Same(agent, ogre.GetBelow<BehaviorTreeAgent>(inactive: true));
        for (int change = 0; change < 2; change++)
        {
            ogre.ChangeAI(ogre.SDData);
            Game.Step();
        }
        Assert.NotNull(Assert.Single(ogre.GetAllBelow<BehaviorTreeAgent>(inactive: true)).behaviorTree);
        Assert.False(agent);
    }

    [Theory]
    [InlineData(3, 11, true, false)]
    [InlineData(3, 10, true, true)]
    [InlineData(3.1f, 11, true, true)]
    [InlineData(3, 11, false, true)]
    public void A_wave_monster_can_be_challenged_once_it_has_seen_the_hero_near(float x, int ticks, bool isWave, bool stays)
    {
        // The distance ignores depth: (3, 4) is exactly 5 away and still within the radius, while
        // (3.1, 4) is about 5.06 away and outside. The depth of 100 would put every row out of
        // reach.
        Hero().MoveTo(x, 4, 100);
        Assert.True(KZBattleStatus.isHasCharacterMoving);
        var monster = (KZCharacterMonster)Factory.CreateMonsterWithId(Ogre, true)!;
        monster.InitMonsterWithWave(new SDMonsterWave { WarnRadius = 5 });
        // Initializing with plain data afterwards makes it an ordinary monster again, which the
        // challenge doesn't remove.
        if (!isWave) monster.InitMonsterWithData(monster.SDData);
        Step(ticks);
        // The challenge works after 11 ticks but not after 10. When it works, the monster is
        // destroyed and the action is cleared. Otherwise both stay.
        KZCtrlAdaptor.getInstance.onTriggerAction!();
        Step();
        Assert.Equal(stays, monster != null);
        Assert.Equal(stays, KZCtrlAdaptor.getInstance.onTriggerAction != null);
    }
}
