using Engine;
using Engine.UI;

/// <summary>A toggle that shows one object while it is on and another while it is off. At first it shows the latter, whatever its value.</summary>
public sealed class UIObjToggle : Toggle
{
    public SceneObject? nodeOn, nodeOff;

    protected override void CreateStep()
    {
        base.CreateStep();
        Changed.Add(Show);
        Show(false);
    }

    void Show(bool isOn)
    {
        if (nodeOn) nodeOn.SetActive(isOn);
        if (nodeOff) nodeOff.SetActive(!isOn);
    }
}
