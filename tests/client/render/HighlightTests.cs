/*
 * Highlights a square through the stencil manager and reads the mask that the manager draws, as a
 * small text picture. The constructor sets up the manager, the square and a second mesh that isn't
 * highlighted. Mask steps the game by one frame before it reads, so each call shows the changes
 * made before it.
 */
using System.Linq;
using Engine;
using KZ;
using Tests.engine.graphics;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

public sealed class HighlightTests : RenderedGame
{
    /// <summary>
    /// Field initialisers run before the base constructor, so the camera and the figure are made
    /// before that of RenderedGame has run.
    /// </summary>
    readonly Camera _camera = Stage.Look(4);
    readonly KZStencilManager _manager;

    /// <summary>A figure with two materials, both of which would show in the mask.</summary>
    readonly MeshRenderer _figure = Stage.Mesh(Color.Blue);

    public HighlightTests() : base(8, 4)
    {
        _manager = ResourcesLoad.LoadInstantiate("BundleResources/Camera/KZStencilManager.prefab")!.Get<KZStencilManager>()!;
        _manager.SetCamera(_camera);
        _figure.SharedMaterials = [Stage.Plain(Color.Blue), Stage.Plain(Color.Red)];
        _figure.Object.Layer = 2;
        // At one unit per pixel the square covers x and y from 0 to 2, which are columns 4 and 5
        // of the upper two rows.
        _figure.Transform.LocalPosition = new(1, 1, 0);
        _figure.Transform.LocalScale = new(2, 2, 1);
        Stage.Mesh(Color.Blue).Transform.LocalPosition = new(-2.5f, -0.5f, 0);
    }

    /// <summary>The mask after one more frame, from its top row down.</summary>
    string Mask()
    {
        Game.Step();
        var mask = (RenderTexture)_manager.stencilUIMaterial!.MainTexture!;
        // The pixels come with the bottom row first, so the rows are turned round to read like the
        // picture.
        var rows = Pixels.Read(mask).Chunk(mask.Width).Reverse();
        return string.Join(" ", rows.Select(row => string.Concat(row.Select(pixel => pixel.r < 128 ? "x" : "-"))));
    }

    [Fact]
    public void The_mask_holds_the_highlighted_renderers_alone_which_are_left_as_they_were()
    {
        const string empty = "-------- -------- -------- --------";
        var materials = _figure.SharedMaterials;
        var doomed = Stage.Mesh(Color.Blue).Object;
        Assert.Equal(empty, Mask());

        // The list holds one object twice and one that is destroyed before the mask is drawn.
        // Neither may cause an error or change the mask.
        _manager.SetHighlightCharacter([doomed, _figure.Object, _figure.Object]);
        SceneObject.DestroyNow(doomed);
        Assert.Equal("----xx-- ----xx-- -------- --------", Mask());
        Assert.Equal(2, _figure.Object.Layer);
        Assert.Equal(materials, _figure.SharedMaterials);

        _manager.SetHighlightCharacter([]);
        Assert.Equal(empty, Mask());

        _manager.AddHighlightCharacter(_figure.Object);
        // Draws the highlight once, so that switching the manager off has something to clear.
        Mask();
        _manager.Enabled = false;
        Assert.Equal(empty, Mask());
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void The_tint_lies_on_the_figure_also_after_only_the_pictures_height_has_changed()
    {
        // Half the height in pixels and half the height in units keep one unit per pixel, so the
        // upper half of the square falls outside and one row of it is left.
        _camera.Viewport = new(0, 0, 1, 0.5f);
        _camera.OrthographicSize = 1;
        Game.Step();
        var plain = Screen.Capture();

        _manager.AddHighlightCharacter(_figure.Object);
        Assert.Equal("----xx-- --------", Mask());
        var lit = Screen.Capture();
        // The 16 pixels are the two rows of the viewport from the bottom up, so 12 and 13 are
        // columns 4 and 5 of its upper row.
        Assert.Equal([12, 13], Enumerable.Range(0, 16).Where(pixel => lit[pixel].g > plain[pixel].g + 10));
    }
}
