/*
 * Tests how level elements are placed on floor points, built from their models and found again,
 * and where the hero and the pet start. AddFloors has to run before anything is placed, because it
 * sets up the KZElementPointManager that holds the points. The generator then puts its elements
 * under the registry's root, where the tests read them in child order. An element's name shows its
 * row, floor and point, so comparing names checks the placement as well.
 */
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public sealed class ElementTests(CharacterPackage package) : CharacterGame(package)
{
    /// <summary>
    /// Must equal the number of markers in Floor whose names begin with "Point".
    /// </summary>
    const int PointsOnFloor = 4;

    static KZElementGenerator Generator => KZElementGenerator.getInstance;

    static SceneObject[] Elements => [.. EngineUtils.GetAllChildren(Registry.GetRoot!)];

    /// <summary>The expected draws were computed with a separate program.</summary>
    [Theory]
    [InlineData("Spread", 6, "1 (2|2)", "1 (1|2)", "1 (1|1)", "1 (3|3)", "1 (3|1)", "1 (3|4)")]
    [InlineData("First", 2, "2 (1|3)", "2 (3|1)")]
    [InlineData("Fixed", 0, "13 (1|3)", "13 (3|3)", "11 (1|2)", "11 (2|2)", "11 (3|2)")]
    [InlineData("Groups", 0, "21 (1|3)", "22 (2|2)", "22 (3|2)", "23 (1|1)")]
    [InlineData("Nothing", 0)]
    [InlineData("Unlisted", 0)]
    public void The_elements_of_a_level_are_spread_over_its_floors(string level, int draws, params string[] elements)
    {
        AddFloors();
        Generator.CreateStaticElements(new() { ID = level });
        Assert.Equal(elements, Elements.Select(static element => element.Name));
        Assert.Equal(draws, KZElementRandom.mtRandom.Draws);
    }

    [Fact]
    public void An_element_is_built_of_a_template_or_a_figure()
    {
        AddFloors();
        Generator.CreateStaticElements(new() { ID = "Looks" });
        AssertErrors("SDCharacterEventModel 2: ", "asset Lost not found", "The model 'Lost.prefab' can't be loaded");
        // Both elements whose model fails to load still appear, with EmptyPrefab as their child.
        Assert.Equal(["Figure", "Figure", "Bare", "EmptyPrefab", "EmptyPrefab"],
            Elements.Select(static element => element.Transform.GetChild(0).Name));
        Assert.Equal([true, false, false, false, false], Elements.Select(static element => element.Get<Body>()!.UseGravity));

        var figure = Elements[1].Transform.GetChild(0);
        Assert.Equal((new Vector3(1, 2, 3), 2 * Vector3.One), (figure.LocalPosition, figure.LocalScale));
        Assert.Equal(90, figure.LocalEulerAngles.y, 0.01f);
        var capsule = figure.GetBelow<CapsuleCollider>()!;
        Assert.Equal((0.75f, true), (capsule.Radius, capsule.IsTrigger));
        // The Body sits on the element itself, so the figure below it must not carry a second one.
        Assert.Null(figure.GetBelow<Body>());
        Step(2);
        Assert.Equal("Attack", Shown(figure));
    }

    [Fact]
    public void A_level_that_is_left_while_it_loads_keeps_no_template()
    {
        var level = new SDSceneLevel { ID = "Looks" };
        Generator.LoadAhead(level);
        // No step has run since LoadAhead, so this clears the assets while the first load is still
        // under way; the second request then starts over.
        KZAssetManager.getInstance.Clear();
        Generator.LoadAhead(level);
        Step(5);
        // Drops the messages of the loading steps, so that the check below concerns the release
        // alone.
        Game.Log.Clear();
        Generator.ReleaseTemplates();
        AssertErrors("Lost");
    }

    [Fact]
    public void Later_elements_take_the_free_points_and_a_transmit_finds_them()
    {
        AddFloors();
        var row = SDLevelEvent.GetElement(1)!;
        row.TransmitID = 7;
        for (int i = 0; i < PointsOnFloor; i++) Generator.CreateDynamicElement(row, 2);
        // The names are sorted because the test requires each point to be used once, not a certain
        // order. Names count points from 1, while iPointIndex starts at 0.
        Assert.Equal(["1 (2|1)", "1 (2|2)", "1 (2|3)", "1 (2|4)"], Elements.Select(static element => element.Name).Order());
        Assert.Equal(0, KZElementPointManager.instance!.GetElementByTransmitFlag(2, 7)!.iPointIndex);
        Assert.Null(KZElementPointManager.instance.GetElementByTransmitFlag(1, 7));

        // The four points of floor 2 are taken, so a fifth element can only be reported.
        Generator.CreateDynamicElement(row, 2);
        AssertErrors("there is no unoccupied point in floor: 2");
    }

    [Fact]
    public void The_hero_and_the_pet_begin_at_the_marker()
    {
        AddFloors();
        KZEntityFactory.DestroyInstance();
        var hero = (KZCharacterHero)Factory.CreateMainHeroByConf()!;
        // HeroPoint is the marker at index 3 of floor 3, hence x = 3 - 3 = 0 and y = 3.
        Assert.Equal((new Vector3(0, 3, 0), 3), (hero.Transform.Position, hero.curFloor));
        Assert.Equal(new Vector3(0, 3, 0), Factory.CreateCrow()!.Transform.Position);
    }

    /// <summary>Three floors, each with four points; the hero's is on the last one.</summary>
    internal static void AddFloors()
    {
        var level = new SceneObject("Level");
        // The level stays inactive until floorArray is filled, so the manager does not start
        // without its floors.
        level.SetActive(false);
        var points = level.Add<KZElementPointManager>();
        points.floorArray = [.. Enumerable.Range(1, 3).Select(floor => Floor(level, floor))];
        level.SetActive(true);
        // Once the level is active, the markers must be switched off, including those that are not
        // points.
        Assert.DoesNotContain(points.floorArray.SelectMany(static floor => EngineUtils.GetAllChildren(floor!)),
            static marker => marker.Active);
    }

    static SceneObject Floor(SceneObject level, int number)
    {
        var floor = EngineUtils.AddChild(level, null);
        // Four of the six names count as points, the repeated "Point" twice; Tree, Stone and
        // HeroPoint do not. This checks that points are numbered without gaps although other
        // markers lie between them.
        string[] markers = ["Tree", "Point", "Point_2", number == 3 ? "HeroPoint" : "Stone", "Point3", "Point"];
        foreach (var (i, name) in markers.Index())
        {
            var marker = EngineUtils.AddChild(floor, null);
            marker.Name = name;
            marker.Transform.Position = new(i - 3, number, 0);
        }
        return floor;
    }
}
