using Engine;

namespace KZ;

/// <summary>Takes what a script's drag component drags.</summary>
public sealed class UILuaDrop : UIImageDrop
{
    /// <summary>The drag data of a <see cref="UILuaDrag"/>; of any other cell the script's instance.</summary>
    public override object? GetDropData(SceneObject dropGameObject) => DataOf(dropGameObject);

    internal static object? DataOf(SceneObject dragged)
    {
        var drag = dragged.Get<UILuaDrag>();
        if (drag) return drag.GetDragData();
        var cell = dragged.Get<UILuaCell>();
        return cell ? cell.GetLuaTable() : null;
    }
}
