/*
 * Checks that Graphics.Blit and CommandBuffer draw to the right target and leave the device as
 * they found it. The tests draw into small textures or the screen and compare the pixels, written
 * as text, with what the colours and places should give.
 */
using Engine;
using Xunit;
using static Tests.engine.graphics.Pixels;

namespace Tests.engine.graphics;

public sealed class BlitTests
{
    [Fact]
    public void A_blit_leaves_no_trace_in_what_is_being_drawn()
    {
        using var game = Game(4, 2);
        var outer = new RenderTexture(4, 2, 24);
        Device.SetPlace(new(outer, 1, 0, 2, 2));
        Device.InvertCulling = true;
        Device.Values.CameraPosition = new(1, 2, 3, 0);
        var before = Device.Context;
        var material = new Material(ShaderOf("shader \"Where\"\npass 0 { fragment { return CameraPosition / 5.0; } }"));

        // One blit goes to the screen, which null stands for, and one to a texture of its own.
        Graphics.Blit(Texture2D.White, null);
        Graphics.Blit(Texture2D.White, new(1, 1));

        Assert.Equal(before, Device.Context);
        Device.Clear(Color.Red, true);
        // The place starts at column 1 and is two wide, so the outer columns of both rows stay
        // clear.
        Assert.Equal("clear red red clear clear red red clear", Read(outer).Text());
        // The camera's position (1, 2, 3, 0) divided by 5 gives 0.2, 0.4, 0.6 and 0, times 255.
        Assert.Equal("51,102,153,0", Draw(material).Text());
        Assert.All(Read(null, 4, 2), p => Assert.Equal((Color32)Color.White, p));
    }

    [Fact]
    public void A_texture_can_be_drawn_onto_itself()
    {
        using var game = Game();
        var texture = new RenderTexture(2, 1);
        Graphics.Blit(Picture(2, Color.Red, Color.Blue), texture);
        // The shader swaps left and right, so each pixel needs the old value of the other one.
        Graphics.Blit(texture, texture, new(ShaderOf("""
            shader "Swap"
            _MainTex texture
            pass 0 { fragment { return texture(_MainTex, vec2(1.0 - uv.x, uv.y)); } }
            """)));
        Assert.Equal("blue red", Read(texture).Text());
    }

    [Fact]
    public void What_was_destroyed_counts_as_no_other_target()
    {
        using var game = Game(1, 1);
        game.Step();
        var gone = new RenderTexture(1, 1);
        var picture = Picture(1, Color.Red);
        var commands = new CommandBuffer { Name = "Rain" };
        commands.Blit(picture, gone);
        SceneObject.DestroyNow(gone);
        Assert.Throws<DestroyedException>(() => Graphics.Blit(picture, gone));
        Assert.Throws<DestroyedException>(() => RenderTexture.Active = gone);
        // Unlike the direct calls, a recorded blit to a destroyed target doesn't throw. Two runs
        // log one message with the buffer's name, and the screen stays black, so the picture
        // wasn't sent there instead.
        commands.Run();
        commands.Run();
        Assert.Equal("black", Screen.Capture().Text());
        Assert.Contains("Rain", Assert.Single(game.Log).Text);
    }

    [Fact]
    public void Commands_take_the_values_of_the_moment_and_know_the_cameras_target()
    {
        using var game = Game(4, 1);
        var camera = new RenderTexture(4, 1);
        var own = new RenderTexture(1, 1);
        var material = new Material(ShaderOf("""
            shader "Tint"
            _MainTex texture
            _Color colour 1 1 1
            pass 0 { fragment { return texture(_MainTex, uv) * _Color; } }
            """));
        var commands = new CommandBuffer();
        commands.Blit(null, own);
        commands.Blit(own, null, material, 0);
        // Set after recording, so red in the result shows that the colour is read when the
        // commands run.
        material.Color = Color.Red;
        Graphics.Blit(Texture2D.White, camera);

        // Here null as a command's target means this place: pixels 1 and 2 of the camera's four.
        Graphics.Place = new(camera, 1, 0, 2, 1);
        commands.Run();
        commands.Clear();
        material.Color = Color.Blue;
        // The buffer is empty now; a command left in it would turn the middle blue.
        commands.Run();
        Graphics.Place = null;

        Assert.Equal("white red red white", Read(camera).Text());
    }
}
