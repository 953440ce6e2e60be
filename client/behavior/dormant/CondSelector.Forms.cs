/*
 * Passes the work on to CondNode, which must exist beforehand, so the condition's data lands in
 * the selector's own element, table or record.
 */
using System.Collections.Generic;
using System.Xml.Linq;

namespace GNBehaviorTree;

// The condition is stored with its selector.
public sealed partial class CondSelector
{
    public override void Serialize(XElement element) => CondNode!.Serialize(element);

    public override void Deserialize(XElement element) => CondNode!.Deserialize(element);

    public override void Serialize(Dictionary<string, object?> table)
    {
        // Both write into one table without a clash: the action's keys lie between 16 and 24, the
        // base uses 27.
        CondNode!.Serialize(table);
        base.Serialize(table);
    }

    public override void Deserialize(Dictionary<string, object?> table)
    {
        CondNode!.Deserialize(table);
        base.Deserialize(table);
    }

    public override void Serialize(PBBTNode record)
    {
        base.Serialize(record);
        CondNode!.Serialize(record.action = new());
    }
}
