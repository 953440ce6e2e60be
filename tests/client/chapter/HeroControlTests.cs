using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

/// <summary>The hero is walked as the level's screen does it: her speed is 3, and a step is a 30th of a second.</summary>
public sealed class HeroControlTests : CharacterGame
{
    readonly KZCharacterHero _hero;

    public HeroControlTests(CharacterPackage package) : base(package)
    {
        _hero = (KZCharacterHero)Factory.CreateMainHeroByConf()!;
        _hero.MoveTo(0, 0, 0);
        Step(2);
    }

    static KZCtrlAdaptor Control => KZCtrlAdaptor.getInstance;

    float At => _hero.Transform.Position.x;

    /// <summary>The glide's speed falls evenly from that of the walk to 0 within 0.6 s.</summary>
    [Theory]
    [InlineData(8, 0)]
    [InlineData(11, 0.95f)]
    public void Only_a_longer_walk_ends_in_a_glide(int frames, float glide)
    {
        Walk(1, frames);
        Assert.Equal(glide, Rest(), 0.01f);
        Walk(-1, frames);
        Assert.Equal(-glide, Rest(), 0.01f);
        Assert.Equal("Common_Idle", Shown(_hero.prefabTrans));
    }

    [Fact]
    public void A_level_event_stops_the_hero_at_once()
    {
        Walk(1, 20, isReleased: false);
        Control.bLevelEventPlaying = true;
        Assert.Equal(0, Walk(1, 20));
        Assert.Equal(0, Rest());
        Control.bLevelEventPlaying = false;
        Assert.True(Walk(1, 5) > 0);
    }

    [Fact]
    public void Only_one_way_can_be_open()
    {
        Control.heroMoveType = MoveType.OneWay;
        Assert.Equal(0, Walk(-1, 20));
        Assert.True(Walk(1, 20) > 0);
    }

    /// <summary>The hero leaves the right or the left end of the road, by walking back or by a jump to either side of the edge.</summary>
    [Theory]
    [InlineData(1, null)]
    [InlineData(1, 10f)]
    [InlineData(1, -10f)]
    [InlineData(-1, null)]
    [InlineData(-1, 10f)]
    [InlineData(-1, -10f)]
    public void A_road_edge_shuts_one_side_while_the_hero_is_in_it(int side, float? target)
    {
        var edge = new SceneObject("Edge");
        edge.Transform.Position = new(3 * side, 0, 0);
        edge.Add<BoxCollider>().IsTrigger = true;
        edge.Add<KZLevelRoadEdge>();

        Walk(side, 60);
        Rest();
        Assert.InRange(At * side, 2, 2.9f);
        Assert.Equal("Common_Idle", Shown(_hero.prefabTrans));
        Assert.Equal(0, Walk(side, 5));
        if (target is { } x) _hero.MoveTo(x, 0, 0);
        else Assert.InRange(Walk(-side, 20) * -side, 1.9f, 2.2f);
        Rest();
        Assert.InRange(Walk(1, 5), 0.49f, 0.61f);
        Assert.InRange(Walk(-1, 5), -0.61f, -0.49f);
    }

    /// <summary>In a long frame the hero could pass the edge of the road, which then would keep her from coming back.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_road_edge_also_holds_in_slow_frames(int side)
    {
        var edge = new SceneObject("Edge");
        edge.Transform.Position = new(3 * side, 0, 0);
        var zone = edge.Add<BoxCollider>();
        zone.IsTrigger = true;
        zone.Size = new(0.2f, 1, 1);
        edge.Add<KZLevelRoadEdge>();
        for (float start = 0; start < 1; start += 0.1f)
        {
            _hero.MoveTo(start * side, 0, 0);
            Walk(side, 20, length: Time.LongestFrame);
            Rest();
            Assert.InRange(At * side, 2, 3);
        }
    }

    /// <summary>
    /// The hero enters the element's zone, acts and leaves, twice, with a battle in between. Expected is when the event begins.
    /// </summary>
    [Theory]
    [InlineData(KZNextEvent.StartType.Enter, "in")]
    [InlineData(KZNextEvent.StartType.Click, "act")]
    [InlineData(KZNextEvent.StartType.Exit, "out")]
    [InlineData(KZNextEvent.StartType.None, "")]
    public void An_element_notices_the_hero_but_not_the_moves_of_a_battle(KZNextEvent.StartType start, string moments)
    {
        ElementTests.AddFloors();
        UIManager.getInstance.SwitchCanvas(new SceneObject("Canvas").Add<Canvas>());
        var point = KZElementPointManager.instance!.GetElementNoOccupied(1, 0)!;
        point.vPosition = new(5, 0, 0);
        SDLevelEvent row = new() { ID = 5, StartType = (int)start, NextType = 1, NextID = "End", PrefabPath = "Bare.prefab" };
        KZElementGenerator.getInstance.CreateElementAtPoint(row, point);
        var element = SceneObject.FindAll<KZElement>().Single();
        var zone = EngineUtils.AddChild(element.Object, null);
        zone.SetActive(false);
        zone.Add<BoxCollider>().IsTrigger = true;
        zone.SetActive(true);

        string seen = "";
        for (int visit = 0; visit < 2; visit++)
        {
            Do("", 0, act: true);
            Do("in", 5, act: false);
            KZBattleStatus.isInBattle = true;
            Do("battle", 0, act: true);
            Do("battle", 5, act: true);
            KZBattleStatus.isInBattle = false;
            Do("back", 5, act: false);
            Do("act", 5, act: true);
            Do("out", 0, act: false);
        }
        Assert.Equal(moments + moments, seen);

        void Do(string moment, float x, bool act)
        {
            long before = KZLocalData.bagCurrency.lCoin;
            _hero.MoveTo(x, 0, 0);
            Step(2);
            if (!KZBattleStatus.isInBattle) Assert.Equal(start == KZNextEvent.StartType.Click && x == 5, element.TakesClick);
            if (act) Control.OnClickTrigger();
            for (int i = 0; i < 5; i++)
            {
                KZLevelEventManager.getInstance.Tick(TestGame.Frame);
                Step();
            }
            if (KZLocalData.bagCurrency.lCoin > before) seen += moment;
        }
    }

    /// <summary>Returns how far the hero has gone.</summary>
    float Walk(int direction, int frames, bool isReleased = true, float length = TestGame.Frame)
    {
        float from = At;
        for (int i = 0; i < frames; i++)
        {
            Control.OnStartMove(new(direction, 0, 0), 1);
            Control.OnOtherState();
            Step(1, length);
        }
        // The request to walk is answered one step later.
        Step();
        if (isReleased) Control.OnStopMove();
        return At - from;
    }

    float Rest()
    {
        float from = At;
        for (int i = 0; i < 30; i++)
        {
            Control.OnOtherState();
            Step();
        }
        return At - from;
    }
}
