using Engine;

namespace Veltra;

/// <summary>A component that copies some layers of a camera's picture for shaders.</summary>
public interface IScreenGrabPass
{
    int CullingMask { get; }
    Component ComponentObject { get; }
}
