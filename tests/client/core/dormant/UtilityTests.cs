/*
 * Exercises small helpers for components, delayed callbacks, screen positions, enumerations and
 * generic types. The component test runs in a TestGame whose frames are stepped by hand, so the
 * moment of a callback depends on the steps taken and not on real time. Host and Names are empty
 * classes that only give the helpers something to find.
 */
using System;
using System.Collections.Generic;
using Engine;
using Veltra.Framework;
using Xunit;

namespace Tests.client.core.dormant;

public sealed class UtilityTests
{
    [Fact]
    public void Components_are_found_once_and_call_back_later()
    {
        using var game = new TestGame();
        var root = new SceneObject("root");
        var host = root.UniqueAddComponent<Host>();
        host.Enabled = false;
        Assert.Same(host, root.UniqueAddComponent<Host>());
        Assert.True(host.Enabled);

        var child = new SceneObject("child");
        child.SetActive(false);
        child.Transform.Position = new(3, 4, 5);
        root.Transform.IdentityTransform(child.Transform);
        Assert.Equal(Vector3.Zero, child.Transform.LocalPosition);
        // The expected list is built first, so the child already has its Host when the search
        // runs. The search includes the root itself and a child that is switched off.
        Assert.Equal([host, child.Add<Host>()], root.Transform.FindAllChild<Host>());

        var heard = new List<string>();
        host.WaitForNextFramesExt(0, () => heard.Add("at once"));
        host.WaitForNextFramesExt(2, () => heard.Add("two frames"));
        host.WaitForSecondsExt(0.25f, () => heard.Add("a quarter"));
        Assert.Equal(["at once"], heard);
        game.Step(1, 0.1f);
        Assert.Equal(["at once"], heard);
        game.Step(1, 0.1f);
        Assert.Equal(["at once", "two frames"], heard);
        // Steps of 0.1 seconds pass 0.25 only at the third, while the wait for two frames ended at
        // the second.
        game.Step(1, 0.1f);
        Assert.Equal(["at once", "two frames", "a quarter"], heard);
    }

    [Fact]
    public void Positions_on_the_screen_count_from_its_middle()
    {
        using var game = new TestGame();
        int half = Screen.Width / 2;
        Assert.True(EngineExtensions.IsInScreen(new Vector3(half - 1, 0, 0)));
        // The edges themselves are outside: half - 1 is on the screen, but half the width or
        // height is not.
        Assert.False(EngineExtensions.IsInScreen(new Vector3(-half, 0, 0)));
        Assert.False(EngineExtensions.IsInScreen(new Vector3(0, Screen.Height / 2, 0)));
    }

    [Fact]
    public void Enumerations_are_read_by_name()
    {
        Assert.Equal("Friday", VeltraUtil.GetEnumString(DayOfWeek.Friday));
        Assert.Null(VeltraUtil.GetEnumString((DayOfWeek)9));
        Assert.Equal(DayOfWeek.Sunday, VeltraUtil.GetEnumValue(typeof(DayOfWeek), "Sunday"));
        // The digits of a value are not taken for a name, although Enum.Parse would accept them.
        Assert.Null(VeltraUtil.GetEnumValue(typeof(DayOfWeek), "0"));
        Assert.False(VeltraUtil.doesEnumHaveName(typeof(DayOfWeek), "sunday"));
    }

    /// <summary>
    /// The type itself counts when it is built from the generic one, as List&lt;int&gt; is. A plain
    /// base class such as object does not.
    /// </summary>
    [Theory]
    [InlineData(typeof(Names), typeof(List<>), true)]
    [InlineData(typeof(List<int>), typeof(List<>), true)]
    [InlineData(typeof(Names), typeof(Dictionary<,>), false)]
    [InlineData(typeof(Names), typeof(object), false)]
    public void A_class_knows_the_generic_ones_below_it(Type type, Type generic, bool isBelow) =>
        Assert.Equal(isBelow, GenericUtils.IsSubClassOfRawGeneric(type, generic));

    sealed class Names : List<string>;

    sealed class Host : ScriptComponent;
}
