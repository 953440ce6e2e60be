/*
 * Checks the cutscene clips that change post-processing settings for a time. Move fills a clip
 * with parameters, AddVolume provides a volume whose settings start switched off, and ClipStage
 * plays the clip and goes to a time counted from the clip's start. One theory runs over a table of
 * courses and looks at the middle, before, after and at a skipped clip. The other tests cover
 * effects that remain after their clip and the colours that really reach the screen.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Reel.ActionClips;
using Tests.engine.rendering;
using Xunit;

namespace Tests.client.cutscene;

public class PostClipTests
{
    static Curve Ramp => Curve.Linear(0, 0, 1, 1);

    /// <summary>Moves the parameter from the first number, or vector, to the second.</summary>
    static void Move<TSetting, TParameter>(
        PostProcessClip<TSetting, TParameter> clip, TParameter parameter, float from, float to, Curve? curve, Vector3 toVector = default)
        where TSetting : PostSetting
        where TParameter : struct, Enum
    {
        // The six lists share an index, so each call adds one entry to all of them. A missing
        // curve is added as null to keep the places aligned.
        clip.settings = [.. clip.settings, parameter];
        clip.startValues = [.. clip.startValues, from];
        clip.stopValues = [.. clip.stopValues, to];
        clip.startVectors = [.. clip.startVectors, default];
        clip.stopVectors = [.. clip.stopVectors, toVector];
        clip.curves = [.. clip.curves, curve];
    }

    static PostProfile AddVolume(params ReadOnlySpan<PostSetting> settings)
    {
        var volume = new SceneObject("Volume").Add<PostVolume>();
        volume.SharedProfile = new();
        foreach (var setting in settings)
        {
            // The settings start inactive, so an active one later on is the clip's doing. This
            // also resets the settings in the static table.
            setting.active = false;
            volume.SharedProfile.Add(setting);
        }
        CPostProcessDefine.SetPostProcessPtr(volume);
        // Callers read from the profile that the volume gives out, looking settings up by type,
        // and not from the objects they passed in.
        return volume.Profile!;
    }

    /// <summary>A clip of two seconds, the setting that it changes, and the values that are read at its middle.</summary>
    sealed record Course(Action<ClipStage> Add, PostSetting Setting, Func<PostProfile, object> Read, object Middle);

    static readonly Dictionary<string, Course> s_rows = new()
    {
        ["a parameter without a curve is at its end at once"] = new(stage => stage.Add<CPostProcessLerpsBloom>(clip =>
        {
            Move(clip, CPostProcessLerpsBloom.PostParameters.Intensity, 0, 10, Ramp);
            // Without a curve the threshold is already at 0.5, while the intensity is halfway from
            // 0 to 10.
            Move(clip, CPostProcessLerpsBloom.PostParameters.Threshold, 1, 0.5f, null);
        }), new Bloom(), profile => (profile.Get<Bloom>()!.intensity.value, profile.Get<Bloom>()!.threshold.value), (5f, 0.5f)),
        ["a tone mapper from 1 on, and a vector"] = new(stage => stage.Add<CPostProcessLerpsColorGrading>(clip =>
        {
            // Halfway from 0 to 2 is 1, which is read as Neutral. The vector goes from zero, so
            // its middle is half of (40, 60, 0).
            Move(clip, CPostProcessLerpsColorGrading.PostParameters.Tonemapper, 0, 2, Ramp);
            Move(clip, CPostProcessLerpsColorGrading.PostParameters.ChannelMixerRed, 0, 0, Ramp, new(40, 60, 0));
        }), new ColorGrading(), profile => (profile.Get<ColorGrading>()!.tonemapper.value, profile.Get<ColorGrading>()!.mixerRed.value),
            (Tonemapper.Neutral, new Vector3(20, 30, 0))),
        ["whole samples"] = new(stage => stage.Add<CPostProcessLerpsMotionBlur>(clip =>
        {
            // The middle is 7.9 and the result 7: the number is cut off, not rounded.
            Move(clip, CPostProcessLerpsMotionBlur.PostParameters.SampleCount, 8, 7.8f, Ramp);
        }), new MotionBlur(), profile => profile.Get<MotionBlur>()!.sampleCount.value, 7),
        ["depth of field goes by the order"] = new(stage => stage.Add<CPostProcessLerpsDepthOfField>(clip =>
        {
            // All four entries name Aperture, yet they end up in different settings. Their middles
            // are 1, 2, 3 and 4: the first goes to the focus distance, the second to the aperture
            // and the fourth to the focal length.
            for (var i = 1; i <= 4; i++) Move(clip, CPostProcessLerpsDepthOfField.PostParameters.Aperture, 0, 2 * i, Ramp);
        }), new DepthOfField(), profile => (profile.Get<DepthOfField>()!.focusDistance.value, profile.Get<DepthOfField>()!.aperture.value,
            profile.Get<DepthOfField>()!.focalLength.value), (1f, 2f, 4f)),
        ["too few values do nothing"] = new(stage => stage.Add<CPostProcessLerpsDepthOfField>(clip =>
        {
            // If this single entry counted, the distance would be 1 at the middle. It keeps its 10
            // instead.
            Move(clip, CPostProcessLerpsDepthOfField.PostParameters.FocusDistance, 0, 2, Ramp);
        }), new DepthOfField(), profile => profile.Get<DepthOfField>()!.focusDistance.value, 10f),
    };

    public static readonly TheoryData<string> Rows = [.. s_rows.Keys];

    [Theory]
    [MemberData(nameof(Rows))]
    public void A_clip_shows_its_effect_for_its_time(string row)
    {
        using var stage = new ClipStage();
        var (add, setting, read, middle) = s_rows[row];
        var profile = AddVolume(setting);
        bool IsActive() => profile.Get(setting.GetType())!.active;
        add(stage);
        stage.At(0.1f);
        stage.At(1);
        Assert.Equal((middle, true), (read(profile), IsActive()));
        // Going back to before the start has to switch the effect off just as running past the end
        // does.
        stage.At(-0.5f);
        Assert.False(IsActive());
        stage.At(1);
        stage.At(3);
        Assert.False(IsActive());

        // A clip that is skipped, because the section begins after it, switches its effect off too.
        stage.Cutscene.Rewind();
        // The setting is switched on by hand, since otherwise it would be off already and the
        // check below would prove nothing.
        profile.Get(setting.GetType())!.active = true;
        stage.AddSections(new Section("late", 5));
        stage.Cutscene.PlaySection("late");
        stage.Game.Step();
        Assert.False(IsActive());
        Assert.Empty(stage.Game.Errors);
    }

    [Fact]
    public void An_effect_that_remains_ends_on_its_last_values_also_when_the_cutscene_is_destroyed()
    {
        using var stage = new ClipStage();
        var profile = AddVolume(new ChromaticAberration());
        var clip = stage.Add<CPostProcessChromaticAberration>(clip =>
        {
            clip.IsRemain = true;
            Move(clip, CPostProcessChromaticAberration.PostParameters.Intensity, 0.5f, 0.25f, Ramp);
        });
        // A copy must carry the filled lists over, including the two keys of the curve.
        var copy = SceneObject.Copy(clip);
        Assert.Equal((clip.settings.Single(), 0.5f, 0.25f, 2),
            (copy.settings.Single(), copy.startValues[0], copy.stopValues[0], copy.curves[0]!.Count));

        stage.At(1);
        // At the middle the intensity would be 0.375. Destroying the cutscene there still has to
        // bring it to its end, 0.25, and leave the effect on.
        SceneObject.DestroyNow(stage.Cutscene.Object);
        Assert.Equal((true, 0.25f), (profile.Get<ChromaticAberration>()!.active, profile.Get<ChromaticAberration>()!.intensity.value));
    }

    [Fact]
    public void A_clip_is_seen_after_the_director_has_taken_the_picture_over()
    {
        using var stage = new ClipStage(o => o with { Display = Display.OffScreen, Width = 8, Height = 4 });
        var main = Stage.Look(4);
        // Red and blue differ by 0.6, about 153 of 255, hence the range of 140 to 160 for the
        // untouched picture.
        main.Background = new(0.8f, 0.4f, 0.2f);
        main.Object.Add<PostLayer>();
        var profile = new PostProfile();
        profile.Add(new ColorGrading { saturation = new() { overrides = true }, enabled = new() { overrides = true } });
        PostProcessingUtils.AddPostProcessingComponent(profile);
        KZCameraManager.InitCamera();
        const CPostProcessLerpsColorGrading.PostParameters Saturation = CPostProcessLerpsColorGrading.PostParameters.Saturation;
        // There is no curve, so the saturation is at -100 for the whole clip. The picture turns
        // grey, and red and blue become equal.
        stage.Add<CPostProcessLerpsColorGrading>(clip => Move(clip, Saturation, 0, -100, null));
        Color32 Seen()
        {
            // A step is needed for the picture to be drawn with the current values before a pixel
            // is read.
            stage.Game.Step();
            return Screen.Capture()[0];
        }
        Assert.InRange(Seen().r - Seen().b, 140, 160);
        stage.At(1);
        Assert.InRange(Seen().r - Seen().b, -1, 1);
        stage.At(3);
        Assert.InRange(Seen().r - Seen().b, 140, 160);
    }
}
