using Veltra.Framework.Network;

namespace Assets.Veltra.Framework.Network;

/// <summary>Something that keeps the state of a connection.</summary>
public interface IStateful
{
    /// <summary>Sets the owning session and resets the state; called again for every new connection.</summary>
    void Init(Session session);
}
