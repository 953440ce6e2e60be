/*
 * Checks how the entity registry copes when entities are created, paused, removed or destroyed
 * while it ticks them, and what it forgets when a scene or root goes away. Ticker entities append
 * their names to the shared _ticked string, so the order and number of ticks can be read as text
 * after Step. A Ticker can also carry one deed, which it performs in its next tick. The scene
 * tests call the registry's enter and exit methods in sequence and then look for leftovers.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public class EntityRegistryTests(CharacterPackage package) : CharacterGame(package)
{
    string _ticked = "";

    // The entities a, b and c are ticked in this order. In its first tick, b does something to one of them. Expected are the entities that
    // are ticked in two steps, and the objects that are left.
    [Theory]
    [InlineData("add", 'd', "abc abcd", "abcd")]
    [InlineData("pause", 'c', "ab ab", "abc")]
    [InlineData("unlink", 'a', "abc bc", "abc")]
    [InlineData("unlink by id", 'c', "ab ab", "abc")]
    [InlineData("tag", 'b', "abc ac", "ac")]
    [InlineData("request", 'a', "abc abc", "abc")]
    [InlineData("request", 'c', "ab ab", "ab")]
    [InlineData("destroy", 'c', "abc ab", "ab")]
    [InlineData("destroy now", 'b', "abc ac", "ac")]
    [InlineData("destroy now", 'c', "ab ab", "ab")]
    [InlineData("throw", 'b', "abc abc", "abc")]
    public void An_entity_may_do_anything_in_its_tick(string deed, char target, string ticks, string objects)
    {
        var entities = "abc".ToDictionary(name => name, Create);
        // The deed runs inside b's tick, when a has had its turn and c has not. So unlinking a
        // shows only in the second step, "abc bc", while pausing c takes effect at once, "ab ab".
        entities['b'].Once = deed switch
        {
            "add" => () => Create(target),
            "pause" => () => entities[target].IsActiveTick = false,
            "unlink" => () => entities[target].DoRemoveMe(isDestroy: false),
            "unlink by id" => () => Registry.RemoveByInstId(entities[target].instanceId, isDestroy: false),
            "tag" => () => entities[target].DoRemoveMe(isDestroy: true),
            "request" => () => Registry.RemoveObject(entities[target]),
            "destroy" => () => SceneObject.Destroy(entities[target].Object),
            "destroy now" => () => SceneObject.DestroyNow(entities[target].Object),
            _ => () => throw new InvalidOperationException("broken"),
        };
        Step();
        _ticked += " ";
        // A removal requested for a, whose turn is over, has no effect in the second step either,
        // whereas c is gone before its turn in the first.
        Registry.ClearLuaBattleRemainsData();
        Step();
        Assert.Equal(ticks, _ticked);
        Assert.Equal(objects, string.Concat(EngineUtils.GetAllChildren(Registry.GetRoot!).Select(child => child.Name)));
        if (deed == "throw") AssertErrors("broken");
    }

    [Fact]
    public void Leaving_the_level_forgets_root_hero_and_waiting_entities()
    {
        var level = Registry.GetRoot!;
        var hero = Hero();
        Assert.Null(Registry.GetEntityByInstId(hero.instanceId));
        // No step has run since b was created, so the empty _ticked at the end also proves that b
        // was not ticked.
        Registry.RemoveByInstId(Create('b').instanceId, isDestroy: true);
        Step();

        var battle = new SceneObject();
        Registry.OnChangeEntityRoot(battle);
        Assert.Same(battle.Transform, Hero().Transform.Parent);
        Registry.OnExitBattleScene();
        Registry.OnSwitchSceneRoot(level);
        Assert.Equal(("KZEntityMgr-1", "KZEntityMgr-2"), (Create('a').Transform.Parent!.Name, battle.Name));
        Assert.Same(hero, Registry.GetHero());

        // The entity a was created after the last step and is still waiting here, so it must be
        // forgotten along with the root.
        Registry.OnExitLevelScene();
        Step();
        Assert.Equal((null, null, ""), (Registry.GetRoot, Registry.GetHero(), _ticked));
    }

    [Fact]
    public void The_first_that_reports_itself_as_boss_is_the_level_boss()
    {
        var first = new SceneObject().Add<Giant>();
        new SceneObject().Add<Giant>();
        Assert.Same(first, Registry.GetLevelBoss());
    }

    [Fact]
    public void A_destroyed_root_leaves_no_entity_graph_or_effect_behind()
    {
        const int WithTwoChildren = 3;
        for (int round = 0; round < 2; round++)
        {
            var root = new SceneObject();
            Registry.OnChangeEntityRoot(root);
            KZCharacterBase[] cast = [Hero(id: WithTwoChildren), Hero(graph: false), Factory.CreateMonsterWithId(Ann, true)!];
            foreach (var character in cast)
            {
                var context = new KZGameEffectParameter(character, KZGameEffectHolderType._E_EF_HOLDER_SOURCE, character.instanceId);
                KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger("Spark", context);
            }
            Step(3);
            var effects = SceneObject.Find("KZEntityEffect")!.Transform;
            // The graphs are collected while the animators exist, because after the root is
            // destroyed they can't be reached through it to ask whether they are valid.
            var graphs = root.GetAllBelow<Animator>().SelectMany(animator => animator.Outputs).Select(output => output.Graph).ToArray();
            // The cast of three and two children make 5 entities. One hero has no graph, which
            // leaves 4, and each of the cast played one effect.
            Assert.Equal((5, 4, 3), (Registry.Count, graphs.Length, effects.GetAllBelow<ParticleSystem>().Length));

            // The end of a battle has the same order.
            Registry.OnExitBattleScene();
            SceneObject.Destroy(root);
            Game.Step();
            Registry.ClearLuaBattleRemainsData();
            Step(12);
            Assert.Equal((0, 0, 0), (Registry.Count, graphs.Count(graph => graph.IsValid), effects.ChildCount));
            Assert.Null(Registry.GetHero());
        }
    }

    Ticker Create(char name)
    {
        var entity = new SceneObject(name.ToString()).Add<Ticker>();
        entity.Ticked = () => _ticked += name;
        return entity;
    }

    sealed class Giant : KZCharacterBase
    {
        public override KZEntityType entityType => KZEntityType.Boss;
    }

    sealed class Ticker : KZBasicEntity
    {
        public Action? Ticked, Once;

        public override void Tick(float dt)
        {
            Ticked!();
            // Once is cleared before the call, so a deed that throws isn't repeated in the next
            // step. Ticked comes first, so b is noted even in the tick in which it destroys
            // itself.
            var deed = Once;
            Once = null;
            deed?.Invoke();
        }
    }
}
