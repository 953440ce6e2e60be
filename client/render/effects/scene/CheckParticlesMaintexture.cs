using Engine;

/// <summary>Deactivates the children whose renderer has no texture to show.</summary>
public sealed class CheckParticlesMaintexture : ScriptComponent
{
    protected override void CreateStep()
    {
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var child = Transform.GetChild(i);
            var renderer = child.Get<Renderer>();
            if (!renderer) continue;
            var material = renderer.SharedMaterial;
            if (!material || !material.MainTexture) child.Object.SetActive(false);
        }
    }
}
