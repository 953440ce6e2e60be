namespace Engine;

/// <summary>A transform that tweens move by its anchored position instead of its local position.</summary>
public interface IAnchored
{
    Vector3 AnchoredPosition { get; set; }
}
