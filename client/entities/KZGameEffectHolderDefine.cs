using Engine;

namespace KZ;

/// <summary>What an effect needs of the thing that it plays on. A holder returns null for what it doesn't have.</summary>
public interface KZGameEffectHolderDefine
{
    Animator? GetEFAnimator();
    ClipPlayer? GetEFAnimation();
    KZPrefabNodeBindingComponent? GetEFBindingNode();
    SceneObject GetObjectForEF();
}
