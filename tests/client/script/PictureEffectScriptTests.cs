/*
 * Checks that a script can drive a scene transition and two image effects. The host objects are
 * built first, since the script finds them by name; then the game steps, and the results are read
 * from a Lua global and from the image's material.
 */
using System;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class PictureEffectScriptTests : IDisposable
{
    readonly ScriptGame _game = new ScriptGame().Start("");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Scripts_run_transitions_and_burn_images()
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag };
        camera.Add<Camera>();
        camera.Add<SceneTransition>().sceneTransMat = new(Shader.Find("Engine/Copy"));
        var image = new SceneObject("Image").Add<Image>();
        image.Material = new(Shader.Find("Engine/UI"));
        image.Object.Add<ScreenDissolveEffectController>();
        image.Object.Add<BurnEffect>().materialList.Add(image.Material);
        // told has to be a global, because both callbacks append to it and a later Eval reads it.
        _game.Eval(
            """
            told = ""
            local t = Engine.SceneObject.Find("Camera"):Get(SceneTransition)
            t.Duration = 0.5
            t:StartTransition(function() told = told .. "start " end, function() told = told .. t.Percent end)
            local image = Engine.SceneObject.Find("Image")
            image:Get(KZ.ScreenDissolveEffectController):SetTransition(0.25)
            image:Get(BurnEffect).dissolvefactor = 0.75
            """);
        _game.Game.Step(20);
        // The 0 is Percent as the second callback reads it, so the text shows the callbacks' order
        // too.
        Assert.Equal("start 0", _game.Eval("return told"));
        Assert.Equal((0.25f, 0.75f), (image.Material.GetFloat("_Transition"), image.Material.GetFloat("_DissolveFactor")));
    }
}
