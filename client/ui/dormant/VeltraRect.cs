using Engine;

namespace Veltra.Framework;

/// <summary>Carries the same notes as an <see cref="IBindable"/> control, on an object that isn't a control.</summary>
public sealed class VeltraRect : ScriptComponent
{
    public string paramName = "", data = "";
}
