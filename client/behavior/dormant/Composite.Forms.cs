/*
 * Stores a composite's collapse flag in tables and records; the XML methods are empty, so a
 * subclass that needs XML overrides them.
 */
using System.Collections.Generic;
using System.Xml.Linq;
using static GNBehaviorTree.BTAssetKey;

namespace GNBehaviorTree;

// The XML and table forms, and the writing of records.
public abstract partial class Composite
{
    public virtual void Serialize(XElement element) { }

    public virtual void Deserialize(XElement element) { }

    public virtual void Serialize(Dictionary<string, object?> table) => BTAsset.BTAssetWrite(BTKEY_Comp_Collapse, collapse.ToString(), table);

    public virtual void Deserialize(Dictionary<string, object?> table)
    {
        // An absent key keeps the present flag, while text other than true or false throws.
        if (BTAsset.BTAssetRead(BTKEY_Comp_Collapse, table) is string text) collapse = bool.Parse(text);
    }

    public virtual void Serialize(PBBTNode record) => record.collapse = collapse;
}
