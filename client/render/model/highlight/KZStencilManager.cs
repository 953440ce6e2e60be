using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>
/// Highlights characters: their renderers are drawn into a mask in every frame, and a graphic with <see cref="stencilUIMaterial"/>
/// shows that mask over the scene.
/// </summary>
public sealed class KZStencilManager : ScriptComponent
{
    /// <summary>The materials of the manager that was created last.</summary>
    public static Material? s_stencilUIMaterial, s_stencilOutputMaterial;

    /// <summary>Gets the mask as its "_MainTex": white, and the output material's colour where something is highlighted.</summary>
    public Material? stencilUIMaterial;

    /// <summary>What the highlighted renderers are drawn with.</summary>
    public Material? stencilOutputMaterial;

    readonly List<Renderer> _characters = [];
    Camera? _camera;
    RTStencil? _RTStencil;

    static KZStencilManager() => Game.Ended += static () => s_stencilUIMaterial = s_stencilOutputMaterial = null;

    /// <summary>The camera whose view the mask has. Nothing is drawn without one.</summary>
    public void SetCamera(Camera? camera) => _camera = camera;

    public void SetHighlightCharacter(SceneObject?[] characters)
    {
        ClearHighlightCharacter();
        foreach (var character in characters) AddHighlightCharacter(character);
    }

    /// <summary>Adds the renderers that the object's shader finder lists; without one, its active mesh renderers.</summary>
    public void AddHighlightCharacter(SceneObject? character)
    {
        if (!character) return;
        var finder = character.GetBelow<KZPrefabShaderFinderComponent>();
        foreach (var renderer in finder ? finder.AllRenderers : character.GetAllBelow<MeshRenderer>())
            if (renderer && !_characters.Contains(renderer)) _characters.Add(renderer);
    }

    public void ClearHighlightCharacter() => _characters.Clear();

    protected override void CreateStep()
    {
        s_stencilUIMaterial = stencilUIMaterial;
        s_stencilOutputMaterial = stencilOutputMaterial;
    }

    protected override void EnableStep() => _RTStencil ??= new();

    // The late step, so that the mask has this frame's pose and not the previous one's.
    protected override void LateStep()
    {
        _characters.RemoveAll(static renderer => !renderer);
        _RTStencil?.RenderStencilBuffer(_camera, _characters);
    }

    protected override void DisableStep()
    {
        _characters.Clear();
        _RTStencil?.Clear();
    }

    protected override void DestroyStep() => _RTStencil?.Release();
}
