namespace Engine;

/// <summary>The stages of one frame, in the order in which they run. Fixed and Physics repeat, 0 to n times.</summary>
public enum Phase
{
    Scenes, Input, Fixed, Physics, Frame, Routines, Animation, Late, Layout, Cameras, Overlay, Gui, FrameEnd, Destroy, Present,
}
