/*
 * Gives decorators serializers that do nothing in the XML, table and record forms, of which
 * Repeater and UntilSucceed override the XML pair to carry their limits.
 */
using System.Collections.Generic;
using System.Xml.Linq;

namespace GNBehaviorTree;

// Only two decorators have something to store, and only in XML.
public abstract partial class Decorator
{
    public virtual void Serialize(XElement element) { }

    public virtual void Deserialize(XElement element) { }

    public virtual void Serialize(Dictionary<string, object?> table) { }

    public virtual void Deserialize(Dictionary<string, object?> table) { }

    public virtual void Serialize(PBBTNode record) { }
}

public sealed partial class Repeater
{
    /// <summary>
    /// Writes the configured number, not what is left of it, so saving in the middle of a run keeps
    /// the full count.
    /// </summary>
    public override void Serialize(XElement element) => element.SetAttributeValue("repeatTimes", s_repetitions);

    public override void Deserialize(XElement element)
    {
        // Without the attribute the counts stay as they are. Text that isn't a whole number makes
        // the cast throw.
        if (element.Attribute("repeatTimes") is { } times) SetRepetitions((int)times);
    }
}

public sealed partial class UntilSucceed
{
    public override void Serialize(XElement element) => element.SetAttributeValue("MaxTicks", s_maxTicks);

    public override void Deserialize(XElement element)
    {
        if (element.Attribute("MaxTicks") is { } limit) SetMaxticks((int)limit);
    }
}
