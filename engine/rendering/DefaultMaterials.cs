/*
 * Creates each built-in material when it is first asked for and returns the same instance from
 * then on. Every property hands its own field by reference to Get, which builds the material from
 * the named shader and stores it there. When the game ends the fields are emptied, so the next
 * request builds new ones.
 */
namespace Engine;

/// <summary>The materials of renderers that were given none, and those that the engine itself draws with.</summary>
static class DefaultMaterials
{
    static Material? s_mesh, s_sprite, s_line, s_particle, s_copy, s_gui, s_ui, s_uiMask, s_resolveColor, s_resolveDepth;

    static DefaultMaterials() => Game.Ended += static () =>
        s_mesh = s_sprite = s_line = s_particle = s_copy = s_gui = s_ui = s_uiMask = s_resolveColor = s_resolveDepth = null;

    public static Material Mesh => Get(ref s_mesh, "Default-Mesh", "Engine/Lit");
    public static Material Sprite => Get(ref s_sprite, "Default-Sprite", "Engine/Sprite");
    public static Material Line => Get(ref s_line, "Default-Line", "Engine/Line");
    public static Material Particle => Get(ref s_particle, "Default-Particle", "Engine/Particle");
    public static Material Copy => Get(ref s_copy, "Copy", "Engine/Copy");
    /// <summary>
    /// Uses the same shader as Sprite but is a separate material, so values set on one don't show
    /// up on the other.
    /// </summary>
    public static Material Gui => Get(ref s_gui, "GUI", "Engine/Sprite");

    public static Material UI => Get(ref s_ui, "UI", "Engine/UI");
    public static Material UIMask => Get(ref s_uiMask, "UI-Mask", "Engine/UIMask");

    public static Material ResolveColor => Get(ref s_resolveColor, "Resolve-Color", "Engine/ResolveColor");
    public static Material ResolveDepth => Get(ref s_resolveDepth, "Resolve-Depth", "Engine/ResolveDepth");

    static Material Get(ref Material? known, string name, string shader) =>
        known ? known : known = new(Shader.Find(shader)) { Name = name };
}
