namespace Engine.UI;

/// <summary>Puts the children side by side, from left to right.</summary>
public sealed class RowLayout() : LineLayout(RectTransform.Axis.Horizontal);
