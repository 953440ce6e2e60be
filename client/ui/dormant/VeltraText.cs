/*
 * A label with two saved strings and two saved flags, which other code can read but not set.
 */
using Engine;
using Engine.UI;

namespace Veltra.Framework;

public sealed class VeltraText : Label, IBindable
{
    [Saved] string m_ParamName = "", m_Data = "";
    [Saved] bool m_NeedPostProcess, m_ChangedValue;

    public string paramName => m_ParamName;
    public string data => m_Data;
    public bool needPostProcess => m_NeedPostProcess;
    public bool changedValue => m_ChangedValue;
}
