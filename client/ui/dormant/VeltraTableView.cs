/*
 * A table view with binding notes in public fields, two also offered as read-only properties.
 */
namespace Veltra.Framework;

public sealed class VeltraTableView : UITableView, IBindable
{
    public string m_ParamName = "", m_VarName = "", m_Data = "", m_Model = "";
    public bool m_TwoWayBind;

    public string paramName => m_ParamName;
    public string data => m_Data;
}
