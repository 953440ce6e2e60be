/*
 * Tests helpers that arrange scene objects, find components, place markers between cameras, colour
 * graphics and query the Android runtime. Every test gets its own TestGame, created with the class
 * and disposed after it, and most build a small tree with Family. Objects are compared by name or
 * identity, and where destruction waits for the end of a frame, the test steps the game itself.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Veltra.Framework;
using Xunit;

namespace Tests;

public sealed class EngineUtilsTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Both ends of the range are removed: 1 to 2 leaves 0, 3 and 4. An end of -1 means up to the
    /// last child, an end past the last is cut off, and a start past the last removes nothing.
    /// </summary>
    [Theory]
    [InlineData(2, -1, "0 1")]
    [InlineData(1, 2, "0 3 4")]
    [InlineData(3, 10, "0 1 2")]
    [InlineData(5, -1, "0 1 2 3 4")]
    public void Removed_children_leave_at_once_and_die_with_the_frame(int from, int to, string left)
    {
        var list = Family("list", "0", "1", "2", "3", "4");
        var before = EngineUtils.GetAllChildren(list);
        EngineUtils.RemoveAllChildrenFrom(list, false, from, to);
        Assert.Equal(left, Names(EngineUtils.GetAllChildren(list)));
        // An object converts to false once destroyed. Here the removed ones have left the list but
        // still live until the step below.
        Assert.All(before, child => Assert.True(child));
        _game.Step();
        Assert.Equal(left, Names(before.Where(child => child)));
    }

    [Fact]
    public void Searches_see_the_direct_children()
    {
        var root = Family("root", "cell1", "big cell", "Cell", "cell");
        // This grandchild has the very name searched for, so a search that went deeper would find
        // it first.
        EngineUtils.SetChild(EngineUtils.GetFirstChild(root), new SceneObject("cell"));
        Assert.Same(EngineUtils.GetLastChild(root), EngineUtils.FindGameObjectInChildren(root, "cell"));
        // The plural search accepts names that begin with the text, the one below names that
        // contain it anywhere. Both respect case and leave out "Cell".
        Assert.Equal("cell1 cell", Names(EngineUtils.FindGameObjectsInChildren(root, "cell")));
        Assert.Equal("cell1 big cell cell", Names(EngineUtils.FindGameObjectsInChildrenBySubStr(root, "cell")));
    }

    /// <summary>
    /// Without a reset the child keeps its local position, not its place in the world: 3 under a
    /// parent at 100 becomes 103. With a reset it lands on 100.
    /// </summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 3)]
    public void A_child_takes_its_parents_layer_with_all_below_it(bool reset, float x)
    {
        SceneObject parent = new("parent") { Layer = 5 }, child = Family("child", "leaf"), leaf = EngineUtils.GetFirstChild(child)!;
        EngineUtils.SetPosition(parent, 100, 0, 0);
        EngineUtils.SetPosition(child, 3, 0, 0);
        EngineUtils.SetParent(parent, child, reset);
        // Leaf still has layer 5 afterwards, so -1 does not spread as a layer.
        EngineUtils.SetLayer(parent, -1);
        Assert.Equal((100 + x, 5, "parent/child/leaf"), (child.Transform.Position.x, leaf.Layer, GOUtil.GetAllPath(leaf)));
        Assert.Equal((true, false, false), (
            EngineUtils.IsParent(parent, leaf, true),
            EngineUtils.IsParent(parent, leaf, false),
            EngineUtils.IsParent(leaf, parent, true)));
    }

    [Fact]
    public void Components_are_added_once_and_found_above_also_when_switched_off()
    {
        var root = Family("root", "leaf");
        var light = EngineUtils.GetAddComponent(root, typeof(Light));
        // Switching the component off through this helper switches off its whole object, so the
        // searches below work on an inactive root.
        light.SetActive(false);
        Assert.False(root.Active);
        Assert.Same(light, EngineUtils.GetAddComponent(root.Transform, typeof(Light)));
        Assert.Same(light, EngineUtils.FindInParent<Light>(EngineUtils.GetFirstChild(root)));
        EngineUtils.DestroyGameObject(root, true);
        // On a destroyed component this does nothing, and adding to the destroyed root gives null
        // instead of raising.
        light.SetActive(true);
        Assert.False(light.activeSelf());
        Assert.Null(EngineUtils.GetAddComponent(root, typeof(Light)));
    }

    [Fact]
    public void A_marker_goes_where_the_ui_camera_shows_what_the_main_camera_sees()
    {
        var main = FlatCamera(new("Main") { Tag = "MainCamera" }, size: 5, x: 0);
        // Without a UICamera the main camera stands in. The fallback must not be kept for good,
        // since the marker below needs the UI camera created next.
        Assert.Same(main, EngineUtils.uiCamera);
        var ui = FlatCamera(new("UICamera"), size: 50, x: 1000);
        var marker = new SceneObject();
        EngineUtils.SetUIPosition(marker, 2, -1, 7, zIsZero: true);
        // The UI camera shows ten times the height, 50 against 5, so the offset (2, -1) becomes
        // (20, -10) around its centre at x 1000. The flag then sets z to 0.
        Assert.InRange(Vector3.Distance(new(1020, -10, 0), marker.Transform.Position), 0, 0.01f);
        SceneObject.DestroyNow(ui.Object);
        Assert.Same(main, EngineUtils.uiCamera);
    }

    [Fact]
    public void Only_images_and_labels_are_coloured()
    {
        Graphic[] graphics = [new SceneObject().Add<Image>(), new SceneObject().Add<Label>(), new SceneObject().Add<RawImage>()];
        // The raw image keeps its white, and the null at the end must be passed over without an
        // exception.
        foreach (var graphic in graphics.Append(null)) EngineUtils.SetImageOrTextHexColor(graphic, "FF0000FF");
        Assert.Equal([Color.Red, Color.Red, Color.White], graphics.Select(graphic => graphic.Color));
    }

    [Fact]
    public void The_phone_is_asked_and_its_absence_is_no_error()
    {
        Assert.Equal(("", "0"), (EngineUtils.GetSystemProperty("ro.name"), EngineUtils.GetOpenGLEsVersion()));
        // Each of the two failed queries leaves a line in the log, while the caller just gets an
        // empty text or "0".
        Assert.Equal(2, _game.Log.Count(line => line.Text.Contains(", Exception: ")));
        JavaRuntime.Register("android.os.SystemProperties", new Phone());
        JavaRuntime.Register(JavaRuntime.PlayerClass, new Phone());
        // The version is the number 0x30002 written in hexadecimal without its prefix.
        Assert.Equal(("the ro.name", "30002"), (EngineUtils.GetSystemProperty("ro.name"), EngineUtils.GetOpenGLEsVersion()));
    }

    static SceneObject Family(string name, params string[] children)
    {
        var parent = new SceneObject(name);
        foreach (string child in children) EngineUtils.AddChild(parent, null).Name = child;
        return parent;
    }

    static Camera FlatCamera(SceneObject holder, float size, float x)
    {
        var camera = holder.Add<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = size;
        holder.Transform.Position = new(x, 0, -10);
        return camera;
    }

    static string Names(IEnumerable<SceneObject> objects) => string.Join(' ', objects.Select(o => o.Name));

    /// <summary>
    /// Plays all the Java objects on the way to the version, from activity to configuration, by
    /// returning itself. The members are looked up by name, so renaming one breaks the query.
    /// </summary>
    sealed class Phone
    {
        public Phone currentActivity => this;
        public int reqGlEsVersion => 0x30002;
        public string get(string name) => $"the {name}";
        public Phone getApplication() => this;
        public Phone? getSystemService(string name) => name == "activity" ? this : null;
        public Phone getDeviceConfigurationInfo() => this;
    }
}
