/*
 * Checks the sample's characters against what other code asks of them by name, and draws a toad to
 * see what its shader does with values set through the shader finder. The drawing tests begin with
 * ShowToad, set a value and then compare counts from FigurePixels. That method steps the game
 * before it captures, so a new value is in the picture it counts. Where a test captures the screen
 * itself after a change, it has to step first.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

/// <summary>The sample's figures: what cutscenes and screens count on, and what their shader makes of the shader finder's values.</summary>
public sealed class FigureTests() : RenderedGame(64, 64)
{
    static readonly string[] s_loops = ["Common_Idle", "Battle_Idle", "Stun", "Common_Move", "Common_Move_Backward", "Dead_Loop"];
    static readonly string[] s_nodes = ["root", "chest", "head", "top", "weapon", "hand_l", "hand_r"];

    /// <summary>
    /// These clips play once, and their lengths in seconds are part of what is checked.
    /// </summary>
    static readonly (string Name, float Seconds)[] s_clips =
    [
        ("Attack", 0.8f), ("Attack_Heavy", 1.2f), ("Attack_Triple", 1.2f), ("Cast", 1), ("GetHit", 0.4f), ("Dodge", 0.4f),
        ("Common_Dead", 1.2f), ("Spawn_Idle", 1), ("Victory", 1.2f),
    ];

    [Fact]
    public void Every_model_row_gives_a_character_with_all_clips_nodes_and_pictures()
    {
        // The entity manager gets a root in this test's scene before the factory creates
        // characters.
        KZEntityMgr.getInstance.OnChangeEntityRoot(new SceneObject());
        var rows = SDCharacterModel.GetIntEleMap()!.Select(entry => (SDCharacterModel)entry.Value);
        // Assert.All passes on an empty list, so without this line an empty table would go
        // unnoticed.
        Assert.NotEmpty(rows);
        Assert.All(rows, row =>
        {
            var character = KZEntityFactory.getInstance.CreateMonsterWithId(row.ID, usingDirectorApi: true)!;
            Game.Step();
            var clips = character.playableGraphComponent!;
            Assert.All(s_loops, name => Assert.True(clips.GetClipByName(name)!.Loops, name));
            Assert.All(s_clips, clip => Assert.Equal(clip.Seconds, clips.GetClipLengthByName(clip.Name), 0.001f));
            Assert.All(s_clips, clip => Assert.False(clips.GetClipByName(clip.Name)!.Loops, clip.Name));
            Assert.All(s_nodes, name => Assert.True(character.FindBindNodeByName(name), name));
            Assert.Equal(2, character.FindBindNodesByGroupName("hands")!.Length);
            // Compared as sets: the finder must know the renderers below the character, without a
            // gap or a stranger, in whatever order.
            Assert.Equal(character.GetAllBelow<Renderer>().ToHashSet(), character.GetShaderFinderComponent()!.AllRenderers.ToHashSet()!);
            Assert.Equal([(96, 96), (256, 256), (360, 480)], [SizeOf(row.HeadPath), SizeOf(row.DialogueHeadPath), SizeOf(row.PicturePath)]);

            var detailScale = ConvertHelper.AToFloatArray(row.BattleInformation)![7];
            // The eighth number of the row scales the collider, and the product has to be about
            // 1.6 for each model. A collider of height 2 would need a scale of 0.8.
            Assert.Equal(1.6f, ((CapsuleCollider)character.CurCollider!).Height * detailScale, 0.05f);
        });
        var crow = KZEntityFactory.getInstance.CreateCrow()!;
        Assert.True(crow.Get<KZPallaxLayerAgent>()!.isFollowCamera);
        // The hero faces +x, and the pet flies behind her.
        Assert.InRange(crow.Get<KZPrefabNodeBindingComponent>()!.FindTransformByName("chest")!.Position.x, -1, -0.4f);
        Assert.Empty(Game.Errors);

        static (float, float) SizeOf(string path)
        {
            // Gives the size at 100 pixels per unit, so the resolution of a picture doesn't
            // matter: 192 pixels at 200 per unit count as 96.
            var sprite = (Sprite)ResourcesLoad.LoadObject(path, typeof(Sprite))!;
            return (sprite.Rect.width * 100 / sprite.PixelsPerUnit, sprite.Rect.height * 100 / sprite.PixelsPerUnit);
        }
    }

    /// <summary>
    /// The dissolve runs upwards and the figure is gone at 1, while the other two values run down
    /// to 0.
    /// </summary>
    [Theory]
    [InlineData("_DissolveBlend", 0.5f, 1)]
    [InlineData("_VesperTransparency", 0.5f, 0)]
    [InlineData("_AlphaScale", 0.5f, 0)]
    public void A_figure_fades_to_nothing_with_its_shadow_and_glow(string property, float halfway, float gone)
    {
        var finder = ShowToad();
        var whole = FigurePixels();
        // Makes sure that the toad is in view and fills a fair part of the 4096 pixels, as the
        // later bounds are shares of this count.
        Assert.InRange(whole, 400, 2000);

        finder.SetProperty(property, halfway);
        Assert.InRange(FigurePixels(), whole * 0.3, whole * 0.75);
        // Counts bright orange pixels, the burning edge. The dissolve has to show more than 15 of
        // them, and the other two ways of fading must not.
        Assert.Equal(property == "_DissolveBlend", Screen.Capture().Count(pixel => pixel is { r: 255, g: > 140, b: < 150 }) > 15);

        finder.SetProperty(property, gone);
        Game.Step();
        // Looks at the whole picture instead of calling FigurePixels, which leaves out shadow and
        // glow and so couldn't tell whether they are gone.
        Assert.All(Screen.Capture(), pixel => Assert.Equal((Color32)Color.Blue, pixel));
    }

    [Fact]
    public void The_depth_offset_decides_what_hides_a_figure_and_moves_no_pixel()
    {
        var finder = ShowToad();
        var whole = FigurePixels();
        var picture = Screen.Capture();
        // Without anything in front, even a large offset may change no more than 4 pixels, as it
        // acts on depth and not on position.
        finder.SetPixelDepthOffset(-200, KZGameBattleStandPos._E_POS_FIRST);
        Game.Step();
        Assert.InRange(picture.Zip(Screen.Capture()).Count(pair => !pair.First.Equals(pair.Second)), 0, 4);

        // The wall has the colour of the background, so a figure hidden behind it counts 0 pixels.
        // An offset of -200 brings the figure in front of the wall, and -20 isn't enough.
        var wall = Stage.Mesh(Color.Blue).Transform;
        wall.LocalPosition = new(0, 0, -1);
        wall.LocalScale = new(9, 9, 1);
        Assert.Equal(whole, FigurePixels());
        finder.SetPixelDepthOffset(-20, KZGameBattleStandPos._E_POS_FIRST);
        Assert.Equal(0, FigurePixels());
    }

    [Fact]
    public void The_highlight_leaves_out_shadow_and_glow()
    {
        var finder = ShowToad();
        var manager = ResourcesLoad.LoadInstantiate("BundleResources/Camera/KZStencilManager.prefab")!.Get<KZStencilManager>()!;
        finder.Transform.LocalRotation = Quaternion.Identity;
        // Counted after the turn, which changes the outline, and before the highlight, which tints
        // the figure.
        var whole = FigurePixels();
        manager.SetCamera(Camera.Main);
        manager.AddHighlightCharacter(finder.Object);
        Game.Step();
        var mask = engine.graphics.Pixels.Read((RenderTexture)manager.stencilUIMaterial!.MainTexture!);
        // Highlighted pixels are dark in the mask. Shadow or glow in it would push the count over
        // the 3 percent that are allowed.
        Assert.InRange(mask.Count(pixel => pixel.r < 128), whole * 0.97, whole * 1.03);
    }

    /// <summary>Shows a toad that stands still before pure blue.</summary>
    static KZPrefabShaderFinderComponent ShowToad()
    {
        Stage.Look(1.8f).Background = Color.Blue;
        var toad = ResourcesLoad.LoadInstantiate("BundleResources/Character/Toad.prefab")!;
        toad.Transform.LocalPosition = new(0, -0.7f, 0);
        toad.Transform.LocalRotation = Quaternion.Euler(0, 90, 0);
        // Stops the animation, so that pictures of different frames can be compared.
        toad.Get<Animator>()!.Speed = 0;
        return toad.Get<KZPrefabShaderFinderComponent>()!;
    }

    /// <summary>
    /// Counts the figure's pixels after one more frame. Those of its shadow and its glow have far more blue than red, its own ones don't.
    /// </summary>
    int FigurePixels()
    {
        Game.Step();
        // The pure blue background has a difference of 255 and isn't counted.
        return Screen.Capture().Count(pixel => pixel.b - pixel.r < 90);
    }
}
