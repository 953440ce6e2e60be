using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>
/// Names the parts of a screen or cell that a script drives. A screen hands them over in the global "_G_LuaView" when it is created;
/// the next one overwrites that.
/// </summary>
public sealed class UILuaView : ScriptComponent
{
    /// <summary>The module, as <c>require</c> takes it.</summary>
    public string? uiName;

    public bool autoReference = true;

    /// <summary>
    /// When set, the <see cref="UILuaCell"/> on the same object hands the parts to the script, and the global isn't written.
    /// </summary>
    public bool isCell;

    public List<UILuaElement> uiElements = [];
    public List<string> lineTags = [];
    public List<int> lineAnchors = [];

    public void SetGlobal() => SetGlobalWithName("_G_LuaView");

    public void SetGlobalWithName(string name) => KZLuaBinder.LuaSetGlobal(name, uiElements);

    /// <summary>The first element of that name that isn't destroyed. The scripts' tables hold the last one instead.</summary>
    public EngineObject? GetReferenceByName(string? name) => KZLuaElement.FirstNamed(uiElements, name);

    /// <summary>Asks the parent canvas to keep this view clear of a notch.</summary>
    public void OnSetScaler()
    {
        var scaler = Transform.Parent ? Transform.Parent.Get<KZIPhoneXScaler>() : null;
        if (scaler) scaler.OnSetIphoneX(Object);
    }

    protected override void CreateStep()
    {
        isCell = isCell && Get<UILuaCell>();
        if (autoReference && !isCell) SetGlobal();
    }
}
