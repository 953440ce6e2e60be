namespace Engine.UI;

/// <summary>Puts the children one below another.</summary>
public sealed class ColumnLayout() : LineLayout(RectTransform.Axis.Vertical);
