namespace Engine;

/// <summary>What renderers show themselves with until they are given something else.</summary>
static class DefaultMaterials
{
    static Material? s_mesh, s_sprite, s_line, s_particle;

    static DefaultMaterials() => Game.Ended += static () => s_mesh = s_sprite = s_line = s_particle = null;

    public static Material Mesh => Get(ref s_mesh, "Default-Mesh", "Engine/Lit");
    public static Material Sprite => Get(ref s_sprite, "Default-Sprite", "Engine/Sprite");
    public static Material Line => Get(ref s_line, "Default-Line", "Engine/Line");
    public static Material Particle => Get(ref s_particle, "Default-Particle", "Engine/Particle");

    static Material Get(ref Material? known, string name, string shader) =>
        known ? known : known = new(Shader.Find(shader)) { Name = name };
}
