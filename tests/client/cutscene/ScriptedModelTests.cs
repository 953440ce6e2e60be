/*
 * Drives a character model through Lua: the first script loads a prefab, binds a playable graph to
 * it and stores the model, the graph and the head's transform in globals, which the later calls
 * use again. The head's height after 45 steps shows whether the figure stands or lies.
 */
using Engine;
using KZ;
using Xunit;

namespace Tests;

public sealed class ScriptedModelTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    [Fact]
    public void A_script_plays_the_clips_of_a_sample_model()
    {
        using var scripts = new ScriptGame(sample.File, scene: "");
        AppHelper.InitHelper(new SceneObject());
        KZAssetManager.getInstance.Init();
        scripts.Start().Eval("""
            model = KZ.ResourcesLoad.LoadInstantiate("BundleResources/Character/Bram.prefab")
            clips = KZ.KZLuaPlayableGraph("", model, model:Get(Engine.Animator), 0.8)
            clips:BindPlayableGraph(model)
            head = model:Get(KZ.KZPrefabNodeBindingComponent):FindTransformByName("head")
            """);
        float HeadHeightAfter(string call)
        {
            scripts.Eval(call);
            scripts.Game.Step(45);
            return float.Parse(scripts.Eval("return head.Position.y"));
        }

        Assert.Equal("0.8", scripts.Eval("return string.format('%.1f', clips:GetAnimationLengthByName('Attack'))"));
        Assert.InRange(HeadHeightAfter("clips:SetAnimSpeed(0); clips:PlayAnimation('Common_Dead')"), 1.1f, 1.7f);
        // No clip is started here. The death clip was held upright by speed 0, so the head sinks
        // only if the new speed reaches the clip already playing.
        Assert.InRange(HeadHeightAfter("clips:SetAnimSpeed(1)"), 0, 0.8f);
        Assert.InRange(HeadHeightAfter("clips:PlayAnimation('Common_Idle')"), 1.1f, 1.7f);
        Assert.Empty(scripts.Errors);
    }
}
