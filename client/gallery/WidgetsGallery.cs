using Engine;
using Engine.Pointers;
using Engine.UI;
using Veltra.Framework;

namespace KZ;

/// <summary>Does for the gallery of widgets what scripts can't: hears of the links that are clicked in the text beside it.</summary>
public sealed class WidgetsGallery : ScriptComponent, IHyperLinkClickHandler
{
    public Label told = null!;

    public void OnHyperLinkClick(PointerData eventData, string? msg) => told.Text = $"Clicked: {msg}";
}
