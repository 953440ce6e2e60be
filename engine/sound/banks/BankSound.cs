namespace Engine;

/// <summary>A sound as a bank describes it.</summary>
public sealed class BankSound
{
    public BankName File { get; set; }
    public BankName? Bus { get; set; }
    public bool Loop { get; set; }
    public float Volume { get; set; } = 1;
}
