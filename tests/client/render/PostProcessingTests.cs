/*
 * Checks the post-processing calls that scripts use: putting a volume on the main camera,
 * switching it, changing the vignette, swapping settings in a profile and loading shaders and
 * textures. The volume and the vignette are reached through static helpers that act on the current
 * camera, so Stage.Look must come before any call that is meant to have an effect. The vignette is
 * judged by a captured pixel, the rest by the state of the objects.
 */
using System.Linq;
using Engine;
using KZ;
using Reel;
using Reel.ActionClips;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

public sealed class PostProcessingTests() : RenderedGame(8, 4)
{
    [Fact]
    public void A_volume_is_put_on_the_main_camera_and_follows_the_scripts_switch()
    {
        // With no camera yet these calls must pass without an exception. The switch to false is
        // not carried over either, as the volume added later comes out enabled.
        PostProcessingUtils.AddPostProcessingComponent();
        PostProcessingUtils.SetVignetteEnable(true);
        PostProcessingUtils.SetPostProcessing(false);
        Assert.False(PostProcessingUtils.IsOpenPostProcess);

        var camera = Stage.Look(4);
        // An asset that can't be found must leave the camera without a volume.
        PostProcessingUtils.AddPostProcessingComponent("BundleResources/Effect/None.asset");
        Assert.Null(camera.Get<PostVolume>());
        PostProcessingUtils.AddPostProcessingComponent();
        PostProcessingUtils.AddPostProcessingComponent();
        var volume = Assert.Single(camera.GetAll<PostVolume>());
        Assert.Equal((true, true, volume), (volume.Global, volume.Enabled, CPostProcessDefine.GetPostProcessPtr()));
        Assert.Contains("PostProcessLayer is null on camera:", Game.Errors.Last());

        PostProcessingUtils.SetPostProcessing(false);
        Assert.Equal((false, true, null), (volume.Enabled, camera.Object.Active, CPostProcessDefine.GetPostProcessPtr()));
        PostProcessingUtils.SetPostProcessing(true);
        // Adding again makes no second volume but applies the manager's switch to the one that is
        // there, so it ends up disabled.
        KZCameraManager.getInstance.IsOpenPostProcessing = false;
        PostProcessingUtils.AddPostProcessingComponent();
        Assert.False(volume.Enabled);
    }

    [Fact]
    public void The_vignette_changes_on_the_camera_that_draws_and_never_in_the_asset()
    {
        var camera = Stage.Look(4);
        camera.Object.Add<PostLayer>();
        // On white, a red vignette shows as lost green in the corner, which is pixel 0.
        camera.Background = Color.White;
        PostProcessingUtils.AddPostProcessingComponent();
        var asset = camera.Get<PostVolume>()!.SharedProfile!;
        KZCameraManager.InitCamera();
        PostProcessingUtils.SetVignetteModel(1, 0, 0, 1, 1);
        Game.Step();
        Assert.True(Screen.Capture()[0] is { r: > 200, g: < 150 }, $"a red corner, not {Screen.Capture()[0]}");
        // The asset still has its 0.35 although the vignette was changed to 1, so the change went
        // to a copy.
        Assert.Equal(0.35f, asset.Get<Vignette>()!.intensity.value);

        PostProcessingUtils.SetVignetteEnable(false);
        Game.Step();
        Assert.True(Screen.Capture()[0] is { g: > 200 });
        PostProcessingUtils.RemovePostProcessingComponent();
        // With the volume removed, enabling the vignette must neither fail nor tint the picture.
        PostProcessingUtils.SetVignetteEnable(true);
        Game.Step();
        Assert.True(Screen.Capture()[0] is { g: > 200 });
    }

    [Fact]
    public void A_setting_is_replaced_only_where_there_is_one_of_its_class()
    {
        var profile = new PostProfile();
        var (bloom, vignette) = (new Bloom(), new Vignette());
        profile.Add(vignette);
        profile.Add(new Bloom { active = false });

        PostProcessingUtils.ReplaceAndEnableSetting(profile, bloom, true);
        // The profile has no DepthOfField, so nothing is replaced and nothing is added.
        PostProcessingUtils.ReplaceSetting(profile, new DepthOfField());
        Assert.Equal((bloom, true, false, null),
            (profile.Get<Bloom>(), bloom.enabled.value, bloom.enabled.overrides, profile.Get<DepthOfField>()));

        // Scripts call the methods for any setting, by its base class.
        PostSetting other = new Bloom();
        PostProcessingUtils.ReplaceAndEnableSetting(profile, other, false);
        // A null without a class names nothing to replace and leaves the profile alone, while a
        // null given as Bloom removes the Bloom.
        PostProcessingUtils.ReplaceSetting(profile, null);
        Assert.Equal((other, vignette), (profile.Get<Bloom>(), profile.Get<Vignette>()));
        PostProcessingUtils.ReplaceSetting<Bloom>(profile, null);
        Assert.Equal((false, true), (profile.Has<Bloom>(), profile.Has<Vignette>()));
    }

    [Fact]
    public void Without_the_shader_bundle_no_shader_is_found()
    {
        Assert.Null(PostProcessingHelper.GetPostProcessingShaderFromAB("Engine/PostGlow"));
        Assert.Null(PostProcessingHelper.GetPostProcessingTexFromAB("effects/None.png"));
        Assert.NotNull(PostProcessingHelper.GetPostProcessingTexFromAB("effects/Puff.png"));
    }
}
