namespace Engine;

/// <summary>A place that tweens move in its own measure; without it they move the local position.</summary>
public interface IAnchored
{
    Vector3 AnchoredPosition { get; set; }
}
