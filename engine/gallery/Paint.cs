namespace Engine;

/// <summary>
/// Sets a colour as a global, or in the shared material, the own material or the property block of the renderer beside it. A colour
/// with alpha 0 isn't set.
/// </summary>
public sealed class Paint : ScriptComponent
{
    public string property = "_Color";
    public Color global, shared, own, block;

    protected override void EnableStep()
    {
        var renderer = Object.Get<Renderer>()!;
        if (global.a > 0) Shader.Globals.SetColor(property, global);
        if (shared.a > 0) renderer.SharedMaterial!.SetColor(property, shared);
        if (own.a > 0) renderer.Material!.SetColor(property, own);
        if (block.a == 0) return;
        var values = new PropertyBlock();
        values.SetColor(property, block);
        renderer.SetBlock(values);
    }
}
