using Engine;
using Engine.Scenes;
using Tests.engine.graphics;
using Xunit;

namespace Tests.engine.rendering;

public class WarmingTests
{
    [Fact]
    public void ANewSceneNeedsNoFurtherShaders()
    {
        using var stage = new Stage(4, 4);
        stage.Camera.ClearFlags = ClearFlags.Sky;
        // Never drawn in this process before.
        Material Fresh(string name) => new(Pixels.ShaderOf($"shader \"Test/{name}\"\n_MainTex texture white\nkeywords LIGHTMAP_ON\npass 0 {{ fragment {{ return texture(_MainTex, uv); }} }}"));
        RenderSettings.Sky = Fresh("Sky");
        RenderSettings.LightMaps = [Texture2D.White];
        var hidden = Stage.Mesh(Color.Red);
        (hidden.SharedMaterial, hidden.LightMapIndex) = (Fresh("Mesh"), 0);
        hidden.Object.SetActive(false);
        Stage.Sprite(Color.Red, 0, 0, 1, 1).SharedMaterial = Fresh("Sprite");

        var before = Shader.Compiled;
        var effect = Fresh("Effect");
        Warming.Prepare(SceneManager.ActiveScene, hidden.SharedMaterial, effect);
        Assert.Equal(4, Shader.Compiled - before);
        hidden.Object.SetActive(true);
        stage.Game.Step();
        Graphics.Blit(Texture2D.White, null, effect);
        Assert.Equal(4, Shader.Compiled - before);
    }
}
