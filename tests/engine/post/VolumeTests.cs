/*
 * Checks how post-processing settings reach the picture: which values count, which volume wins,
 * and how profiles are copied and loaded. The first three tests put settings into the volume of a
 * PostStage, draw frames and compare them with a plain one, or read the colour that a vignette
 * gives the corner. The other two look at profiles as objects, one loaded from hand-made records
 * and one from a bundle packed out of the sample package. The static list of setting types feeds
 * the tests that must cover each kind.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Tests.engine.templates;
using Xunit;
using static Tests.engine.post.PostStage;

namespace Tests.engine.post;

public class VolumeTests
{
    /// <summary>
    /// Found by reflection, so a new subclass in the engine's assembly joins the loops below by
    /// itself.
    /// </summary>
    static readonly Type[] s_kinds = [.. typeof(PostSetting).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(PostSetting)))];

    [Fact]
    public void NewSettingsAndValuesThatDontCountChangeNothing()
    {
        using var stage = new PostStage(64, 36);
        Board(0, 64, 3);
        var plain = stage.Frame();
        // Fails as soon as a kind is added or removed. The list of strong settings below is
        // written by hand and doesn't grow with the assembly.
        Assert.Equal(6, s_kinds.Length);
        foreach (var kind in s_kinds)
        {
            var setting = (PostSetting)Activator.CreateInstance(kind)!;
            Assert.Equal(plain, stage.Frame(setting));
            // An equal picture could also come from a pass that runs and merely copies. Prepare
            // returning false shows that the layer finds nothing to do.
            Assert.False(((IPostProcess)stage.Camera.Get<PostLayer>()!).Prepare(stage.Camera), kind.Name);
        }
        // These values would be plainly visible, but they are made with new(...) and not with
        // On(...), so they override nothing and the frame must stay plain.
        PostSetting[] strong =
        [
            new Bloom { intensity = new(5), threshold = new(0) },
            new ChromaticAberration { intensity = new(1) },
            new ColorGrading { saturation = new(-100), contrast = new(-50) },
            new DepthOfField { focalLength = new(100), aperture = new(1) },
            new Vignette { intensity = new(1) },
        ];
        Assert.Equal(plain, stage.Frame(strong));
        // The counter-check: the same contrast counts once it is made with On, and stops counting
        // when its whole setting is inactive.
        Assert.NotEqual(plain, stage.Frame(new ColorGrading { contrast = On(-50f) }));
        Assert.Equal(plain, stage.Frame(new ColorGrading { contrast = On(-50f), active = false }));
    }

    [Fact]
    public void LaterVolumesWinValueByValue()
    {
        using var stage = new PostStage(64, 64);
        var first = stage.Volume;
        var second = new SceneObject("Second").Add<PostVolume>();
        first.SharedProfile = Profile(new Vignette { intensity = On(1f), color = On(Color.Red) });
        // The intensity of 0 doesn't override, the green does. When both volumes count, the result
        // has intensity 1 from the first and the colour from the second.
        second.SharedProfile = Profile(new Vignette { intensity = new(0), color = On(Color.Green) });

        Assert.Equal("red", Corner(stage));
        second.Global = true;
        Assert.Equal("green", Corner(stage));
        // Alone, the second volume has a colour but no intensity that counts, so no vignette
        // appears.
        first.Enabled = false;
        Assert.Equal("none", Corner(stage));
        // Enabling puts the first volume behind the second in the order, so its red wins although
        // it was created earlier.
        first.Enabled = true;
        Assert.Equal("red", Corner(stage));
        stage.Camera.Get<PostLayer>()!.Enabled = false;
        Assert.Equal("none", Corner(stage));
    }

    [Fact]
    public void EachVolumeChangesACopyOfItsOwn()
    {
        using var stage = new PostStage(64, 64);
        var asset = Profile(new Vignette { intensity = On(1f), color = On(Color.Red) });
        stage.Volume.SharedProfile = asset;
        // Profile gives the volume a copy of its own, so the green must not reach the asset.
        stage.Volume.Profile!.Get<Vignette>()!.color.value = Color.Green;
        Assert.Equal("green", Corner(stage));

        // The copied volume starts from the changed green profile, not from the red asset. The
        // first camera is switched off so that only the copy decides the corner.
        var copy = SceneObject.Copy(stage.Camera);
        stage.Camera.Object.SetActive(false);
        Assert.Equal("green", Corner(stage));
        copy.Get<PostVolume>()!.Profile!.Add(new Vignette { enabled = On(true), intensity = On(1f), color = On(Color.Blue) });
        Assert.Equal("blue", Corner(stage));

        Assert.Equal(Color.Green, stage.Volume.Profile.Get<Vignette>()!.color.value);
        Assert.Equal(Color.Red, asset.Get<Vignette>()!.color.value);
        Assert.Same(asset, copy.Get<PostVolume>()!.SharedProfile);
    }

    [Fact]
    public void AProfileSkipsWhatItDoesntKnowOrHasAlready()
    {
        using var game = new TestGame();
        var tree = new DraftTree();
        // The bloom's type name is changed below to one that doesn't exist. Of the two vignettes
        // the inactive first one must be kept and the second dropped.
        var settings = Packed.List(Packed.Record<Bloom>(), Packed.Record<Vignette>(("active", false)), Packed.Record<Vignette>());
        tree.Records.Add(Packed.Record<PostProfile>(("settings", settings)));
        var profile = new PostProfile { State = EngineObject.Life.Awaited };
        ((IPackedAsset)profile).Load(new("Look.asset", Packed.Renamed(Packed.Bytes(tree), "Engine.Bloom", "Engine.Gloom"), []));
        profile.State = EngineObject.Life.Alive;

        Assert.False(profile.Has<Bloom>());
        Assert.Contains(game.Log, l => l.Text.Contains("Engine.Gloom"));
        Assert.False(profile.Get<Vignette>()!.active);
        // Asking for the base type returns the first setting. Remove with the base type takes out
        // just that one: the vignette goes and the added bloom is left.
        Assert.Same(profile.Get<Vignette>(), profile.Get<PostSetting>());
        profile.Add(new Bloom());
        Assert.True(profile.Remove<PostSetting>());
        Assert.IsType<Bloom>(profile.Get<PostSetting>());
    }

    /// <summary>The game only sets values in this profile. A value whose override flag is off would have no effect.</summary>
    [Fact]
    public void InTheGamesOwnProfileEveryValueCounts()
    {
        const string asset = "BundleResources/Effect/PostProcessingDefaultProfile";
        const string path = $"templates/{asset}.asset";
        using var content = new TemporaryContent
        {
            [path] = File.ReadAllText($"{SamplePackage.Source}/{path}"),
            ["templates/bundle.txt"] = "looks",
        };
        // Has to come before the game starts, which is given the finished package.
        content.Pack();
        using var game = new TestGame(options => options with { Package = content.Package });
        var bundle = AssetBundle.LoadFromFile($"{Application.StreamingPath}/Bundles/Android/looks", 10)!;
        var profile = (PostProfile)bundle.LoadAsset($"Assets/ProjectRes/{asset}", typeof(PostProfile))!;
        foreach (var kind in s_kinds)
        {
            var setting = profile.Get(kind);
            // Fails as well if the profile lacks the kind, since null doesn't match the pattern.
            Assert.True(setting is { enabled.value: true }, kind.Name);
            foreach (var field in kind.GetFields().Where(f => f.FieldType.IsSubclassOf(typeof(PostParameter))))
                Assert.True(((PostParameter)field.GetValue(setting)!).overrides, $"{kind.Name}.{field.Name}");
        }
    }

    /// <summary>The colour of the lower left pixel: red, green, blue or none.</summary>
    static string Corner(PostStage stage)
    {
        // Steps the game first, so each call sees what the test has just changed. Red is tested
        // first, so a white corner would count as red too.
        stage.Game.Step();
        var c = Screen.Capture()[0];
        return c.r > 200 ? "red" : c.g > 200 ? "green" : c.b > 200 ? "blue" : "none";
    }
}
