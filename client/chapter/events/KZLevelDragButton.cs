using System.IO;
using System.Linq;

namespace KZ;

/// <summary>Offers a pack's rows as buttons to be dragged. Those whose condition fails are left out.</summary>
public sealed class KZLevelDragButton : KZLevelEventBase
{
    protected override void OnInit()
    {
        var pack = (SDLevelDragButton.GetStrEleMap() ?? []).Values.Cast<SDLevelDragButton>()
            .Where(row => row.DragButtonPackID == sNextID)
            .ToList();
        if (pack.Count == 0) throw new InvalidDataException("the pack has no rows");
        pack.RemoveAll(static row => !KZLevelCondition.Check(row.ConditionID, row.ConditionPara));
        if (pack.Count == 0) DoNext(null);
        else OpenView<UIDragButton>(UITypes._UI_LEVELEVENT_DRAGBUTTON).Set(pack, row => DoNext(row.NextType, row.NextID, row.PreEffect));
    }
}
