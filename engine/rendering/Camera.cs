namespace Engine;

/// <summary>Shows the scene from where its object stands.</summary>
public sealed partial class Camera : Behaviour;
