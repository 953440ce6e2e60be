using Engine.Rendering;

namespace Engine;

/// <summary>What a draw does with the masks that lie in every target beside its depth.</summary>
readonly record struct Stencil(StencilUse Use, byte Level);
