/*
 * Stores rememberRunning in three forms, as text in XML and tables and as a plain flag in records,
 * whose reader stands with the ticking code.
 */
using System.Collections.Generic;
using System.Xml.Linq;
using static GNBehaviorTree.BTAssetKey;

namespace GNBehaviorTree;

// Without its flag a node can't be read.
public abstract partial class OrderedComposite
{
    public override void Serialize(XElement element) => element.SetAttributeValue("remember", rememberRunning.ToString());

    /// <summary>
    /// bool.Parse ignores the case of letters, but throws on a missing attribute and on text other
    /// than true or false.
    /// </summary>
    public override void Deserialize(XElement element) => rememberRunning = bool.Parse(element.Attribute("remember")?.Value!);

    public override void Serialize(Dictionary<string, object?> table)
    {
        BTAsset.BTAssetWrite(BTKEY_Comp_RememberRunning, rememberRunning.ToString(), table);
        base.Serialize(table);
    }

    public override void Deserialize(Dictionary<string, object?> table)
    {
        rememberRunning = bool.Parse((string)BTAsset.BTAssetRead(BTKEY_Comp_RememberRunning, table)!);
        base.Deserialize(table);
    }

    public override void Serialize(PBBTNode record)
    {
        base.Serialize(record);
        record.remember = rememberRunning;
    }
}
