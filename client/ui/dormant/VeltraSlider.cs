/*
 * A slider with three saved strings that other code can read but not set.
 */
using Engine;
using Engine.UI;

namespace Veltra.Framework;

public sealed class VeltraSlider : Slider, IBindable
{
    [Saved] string m_ParamName = "", m_Data = "", m_Denominator = "";

    public string paramName => m_ParamName;
    public string data => m_Data;
    public string denom => m_Denominator;
}
