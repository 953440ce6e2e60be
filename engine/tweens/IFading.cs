namespace Engine;

/// <summary>A component that tweens can fade.</summary>
public interface IFading
{
    float Alpha { get; set; }
}
