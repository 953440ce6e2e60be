/*
 * Checks the components that drive a model's look: dissolves, transparency, added materials,
 * positioned effects, fading and node lookup. The constructor gives one mesh a red and a green
 * material and hands its renderer to the finder before that first becomes active. xUnit builds a
 * new instance, and with it a new game, for each test. A test calls a component, steps frames,
 * then reads through Written what reached the renderer's property block, or looks at the materials
 * and objects.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

public sealed class ModelComponentTests : RenderedGame
{
    const string Dissolve = KZPrefabShaderFinderComponent.ShaderPropertyName_Dissolve;

    /// <summary>
    /// C# runs field initializers before the base constructor, so this mesh is made before the
    /// TestGame exists.
    /// </summary>
    readonly MeshRenderer _body = Stage.Mesh(Color.Red);
    readonly KZPrefabShaderFinderComponent _finder;

    public ModelComponentTests() : base(8, 4)
    {
        _body.SharedMaterials = [Stage.Plain(Color.Red), Stage.Plain(Color.Green)];
        // The object is off while the finder is added, so the private renderer list is filled
        // before the finder first runs.
        _body.Object.SetActive(false);
        _finder = _body.Object.Add<KZPrefabShaderFinderComponent>();
        Author(_finder, "_lAllRenderer", new Renderer[] { _body });
        _body.Object.SetActive(true);
        Game.Step();
    }

    [Fact]
    public void A_dissolve_runs_once_and_ends_at_1_and_its_reverse_at_0()
    {
        _finder.StartDissovling();
        Game.Step(7);
        // This second call must not restart the run. Seven frames give about half, so ten frames
        // from zero would reach 0.8 at most, not the 1 expected below.
        _finder.StartDissovling();
        Assert.InRange(Written(Dissolve), 0.4f, 0.55f);
        Game.Step(10);
        Assert.Equal(1, Written(Dissolve));

        _finder.StartUnDissovling();
        Game.Step(7);
        Assert.InRange(Written(Dissolve), 0.45f, 0.6f);
        Game.Step(10);
        Assert.Equal(0, Written(Dissolve));
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void A_reset_or_switching_off_ends_a_dissolve_and_another_can_start(bool reset)
    {
        _finder.StartDissovling();
        _finder.StartUnDissovling();
        Game.Step(3);
        if (reset) _finder.ResetShaders();
        else _body.Object.SetActive(false);
        _body.Object.SetActive(true);
        Game.Step(5);
        Assert.Equal(0, Written(Dissolve));

        _finder.StartDissovling();
        Game.Step(reset ? 17 : 3);
        // Without a reset the finder is disabled after 3 frames, far too few for a whole run, and
        // the value must jump straight to 1. With a reset the run is already over and this changes
        // nothing.
        _finder.Enabled = reset;
        Assert.Equal(1, Written(Dissolve));
    }

    [Fact]
    public void A_transparency_also_counts_for_effects_and_outlasts_a_reset()
    {
        const string transparency = KZPrefabShaderFinderComponent.ShaderPropertyName_Transparency;
        _finder.SetTransparency(0.4f);
        Assert.Equal((0.4f, 0.4f), (Written(transparency), Written(KZPrefabShaderFinderComponent.ShaderPropertyName_EffectTransparency)));
        // SetProperty overwrites the value only until the reset, which brings back the 0.4 given
        // to SetTransparency.
        _finder.SetProperty(transparency, 1f);
        _finder.ResetShaders();
        Assert.Equal(0.4f, Written(transparency));
    }

    [Fact]
    public void Live_particles_move_with_the_model()
    {
        var sparks = new SceneObject().Add<ParticleSystem>();
        // Particles without speed stay put, so the shift measured below comes from MoveParticles
        // alone.
        sparks.Speed = 0;
        Game.Step(30);
        var before = sparks.Particles[0].position;
        var sync = _body.Object.Add<KZPrefabEffectSyncComponent>();
        sync.prefabEffects = [null, sparks];
        sync.MoveParticles(Vector3.Right);
        Assert.Equal(before + Vector3.Right, sparks.Particles[0].position);
    }

    [Fact]
    public void An_added_material_comes_last_gets_its_values_and_goes_alone()
    {
        const string shader = "Cast/HighlightOutline";
        var own = _body.SharedMaterials;
        _finder.AddMaterail("Wrong", "highlight/Mask.mat", []);
        // Properties come in threes of name, type and value, and the lone "_Tint" is an incomplete
        // group that is passed over. The colour is RGBA in hex, so the alpha 80 becomes 128.
        _finder.AddMaterail(shader, "highlight/HighlightOutline", ["_Color", "Color", "FF000080", "_Width", "float", "0.5", "_Tint"]);
        _finder.AddMaterail(shader, "highlight/HighlightOutline", []);
        Assert.Equal([shader], _finder.GetAddMaterails().Keys);
        Assert.Equal(3, _body.SharedMaterials.Length);
        var added = _body.SharedMaterials[2]!;
        Assert.Equal((new Color32(255, 0, 0, 128), 0.5f), ((Color32)added.Color, added.GetFloat("_Width")));

        // Green is the colour of the second body material, so that one is the source and not the
        // red first.
        _finder.CopyPropertyFromOtherMaterial("Engine/Unlit", shader, ["_Color", "color"]);
        Assert.Equal(Color.Green, _body.SharedMaterials[2]!.Color);

        // The body's own materials don't count as added, so this call leaves them in place.
        _finder.RemoveMaterail("Engine/Unlit");
        _finder.RemoveMaterail(shader);
        Assert.Equal(own, _body.SharedMaterials);

        // After a replacement, removing an added material must leave the new body material and not
        // bring back the first pair.
        _finder.ReplaceBodyMaterail(own[1]!);
        _finder.AddMaterail(shader, "highlight/HighlightOutline", []);
        _finder.RemoveMaterail(shader);
        Assert.Equal([own[1]], _body.SharedMaterials);
    }

    [Fact]
    public void Only_the_effect_of_the_present_slot_stands_at_its_place()
    {
        _finder.PositionedEffect = [new SceneObject().Transform, new SceneObject().Transform, new SceneObject().Transform];
        var shown = new List<string>();
        // An "x" marks an effect at the origin. Slot 3 has no effect and leaves the places as they
        // were, which is why the fifth entry repeats the fourth.
        foreach (var slot in (int[])[3, 1, 1, 0, 3, 2])
        {
            _finder.SetPixelDepthOffset(slot * 20, (KZGameBattleStandPos)slot);
            shown.Add(string.Concat(_finder.PositionedEffect.Select(effect => effect!.Position == Vector3.Zero ? "x" : "-")));
        }
        Assert.Equal(["xxx", "-x-", "-x-", "x--", "x--", "--x"], shown);
        Assert.Equal(40, Written("_PixelDepthOffset"));
    }

    [Fact]
    public void A_node_fades_out_and_is_switched_off_until_it_is_reset()
    {
        var fade = _body.Object.Add<KZPrefabRenderFadeComponent>();
        Author(fade, "_lAllRenderer", new Renderer?[] { null, _body });
        fade.StartFade(RenderFadeMode.Default, 1);
        Game.Step(15);
        Assert.Equal(0.5f, Written("_AlphaScale"), 0.01f);
        Assert.EndsWith("Renderder reference is null. need fix Quad</color>", Game.Errors[0]);
        Game.Step(16);
        Assert.False(_body.Object.Active);

        fade.ResetDisplay();
        _body.Object.SetActive(false);
        // A fade started while the object is off must not run later, so the alpha is still 1 after
        // five frames.
        fade.StartFade(RenderFadeMode.Default, 1);
        _body.Object.SetActive(true);
        Game.Step(5);
        Assert.Equal((true, 1), (_body.Object.Active, Written("_AlphaScale")));
    }

    /// <summary>
    /// Groups are tried first and keep their own order, skipping unknown names and null nodes, so
    /// "gone" gives an empty list and not null. A node with an entry in nodeNames answers to that
    /// alone: "Left" finds nothing, while "Right", which has no entry, goes by its object's name.
    /// </summary>
    [Theory]
    [InlineData("hands", "Right Left")]
    [InlineData("gone", "")]
    [InlineData("hand_l", "Left")]
    [InlineData("Right", "Right")]
    [InlineData("Left", null)]
    public void A_name_finds_its_group_else_its_node(string name, string? found)
    {
        var model = new SceneObject();
        model.SetActive(false);
        var binding = model.Add<KZPrefabNodeBindingComponent>();
        binding.nodes = [null, new SceneObject("Left").Transform, new SceneObject("Right").Transform];
        binding.nodeNames = ["empty", "hand_l"];
        binding.nodeGroups = [new("hands") { values = ["Right", "tail", "hand_l"] }, new("gone") { values = ["empty"] }];
        model.SetActive(true);

        var nodes = binding.FindTransformsByGroupName(name);
        Assert.Equal(found, nodes is null ? null : string.Join(" ", nodes.Select(node => node.Name)));
    }

    float Written(string property)
    {
        var block = new PropertyBlock();
        _body.GetBlock(block);
        return block.GetFloat(property);
    }
}
