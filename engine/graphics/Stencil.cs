using Engine.Rendering;

namespace Engine;

/// <summary>What a draw does with the stencil buffer, which holds the masks of canvases.</summary>
readonly record struct Stencil(StencilUse Use, byte Level);
