using Engine;

/// <summary>Switches its object off: for what a scene must not show in this regional build.</summary>
public sealed class _SDK_DisableOnTW : ScriptComponent
{
    protected override void CreateStep() => Object.SetActive(false);
}
