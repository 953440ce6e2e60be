using Engine.Pointers;

namespace Veltra.Framework;

/// <summary>Receives clicks on the links of a <see cref="CustomText"/> on the same object.</summary>
public interface IHyperLinkClickHandler
{
    /// <param name="msg">The link's own "msg"; null when it has none.</param>
    void OnHyperLinkClick(PointerData eventData, string? msg);
}
