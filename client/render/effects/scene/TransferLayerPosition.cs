using Engine;

/// <summary>Sends the x position of its object to the layered materials below it. Scripts switch it on.</summary>
public sealed class TransferLayerPosition : ScriptComponent
{
    static readonly PropertyId propertyID = "_LayerPosition";

    bool isEnabled;
    MeshRenderer[] _meshRenderers = [];
    readonly PropertyBlock prop = new();

    /// <summary>Switching it on looks for the renderers; what is added below later isn't served until the next time.</summary>
    public void SetEnabled(bool on)
    {
        isEnabled = on;
        if (on) _meshRenderers = Object.GetAllBelow<MeshRenderer>(true);
    }

    /// <summary>Sets the position for an object and all below it, once.</summary>
    public void SetLayerPosition(SceneObject target, float x)
    {
        var renderer = target.Get<MeshRenderer>();
        if (renderer) Send(renderer, x);
        for (var i = 0; i < target.Transform.ChildCount; i++) SetLayerPosition(target.Transform.GetChild(i).Object, x);
    }

    protected override void FrameStep()
    {
        if (!isEnabled) return;
        float x = Transform.Position.x;
        foreach (var renderer in _meshRenderers)
            if (renderer) Send(renderer, x);
    }

    void Send(MeshRenderer renderer, float x)
    {
        renderer.GetBlock(prop);
        prop.SetFloat(propertyID, x);
        renderer.SetBlock(prop);
    }
}
