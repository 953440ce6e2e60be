using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A buff on a character's bar: its moving icon and the number of its layers.</summary>
public sealed class UIInternalBuffIconCell : UIBaseCell
{
    public Label countText = null!;

    /// <summary>A still picture for the template's author. The moving icon takes its place.</summary>
    public Image icon = null!;

    UIAnimFrameComponent? comp;

    public override void OnRecycle()
    {
        base.OnRecycle();
        if (comp) SceneObject.Destroy(comp.Object);
        comp = null;
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not UIBuffStatusObject buff) return;
        OnRecycle();
        icon.Enabled = false;
        comp = UIAnimFrameComponent.CreateAnimFrame(buff.sBuffResId);
        if (comp)
        {
            EngineUtils.SetParent(Object, comp.Object, resetTransform: false);
            comp.ResetPos();
        }
        countText.Object.SetActive(buff.sBufCnt >= 2);
        if (buff.sBufCnt < 2) return;
        countText.Text = $"{buff.sBufCnt}";
        countText.Transform.SiblingIndex = Transform.ChildCount - 1;
    }
}
