/*
 * A button whose saved strings other code can read but not set; its data is constant.
 */
using Engine;
using Engine.UI;

namespace Veltra.Framework;

public sealed class VeltraButton : Button, IBindable
{
    [Saved] string m_ParamName = "", m_OnClickListener = "";

    public string paramName => m_ParamName;
    public string data => "";
    public string onClickListener => m_OnClickListener;
}
