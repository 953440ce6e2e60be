namespace Engine;

/// <summary>How a pass lays its colours over what is there.</summary>
enum Blending : byte { None, Alpha, Premultiplied, Add, Multiply }
