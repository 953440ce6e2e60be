using System.Collections.Generic;

namespace Veltra.Framework;

/// <summary>Which names are bound to which models, and whether changes go both ways.</summary>
public sealed class BindingData
{
    public List<string> m_Names = [], m_Models = [];
    public List<bool> m_TowWayBind = [];
}
