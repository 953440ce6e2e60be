using Engine;
using KZ;

namespace Tests;

/// <summary>An entity that offers effects the components on its own object.</summary>
public sealed class EffectHolder : KZBasicEntity
{
    public override Animator? GetEFAnimator() => Get<Animator>();
    public override ClipPlayer? GetEFAnimation() => Get<ClipPlayer>();
    public override KZPrefabNodeBindingComponent? GetEFBindingNode() => Get<KZPrefabNodeBindingComponent>();
}
