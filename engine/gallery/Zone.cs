namespace Engine;

/// <summary>Colours the renderer beside it while something is in its trigger.</summary>
public sealed class Zone : ScriptComponent, ITriggerEnter, ITriggerLeave
{
    public Color empty, taken;

    public void OnTriggerEnter(Collider other) => Show(taken);
    public void OnTriggerLeave(Collider other) => Show(empty);

    protected override void CreateStep() => Show(empty);

    void Show(Color color) => Object.Get<Renderer>()!.Material!.Color = color;
}
