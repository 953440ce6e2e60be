/*
 * An image that offers its two saved strings read-only, as an IBindable.
 */
using Engine;
using Engine.UI;

namespace Veltra.Framework;

public sealed class VeltraImage : Image, IBindable
{
    [Saved] string m_ParamName = "", m_Data = "";

    public string paramName => m_ParamName;
    public string data => m_Data;
}
