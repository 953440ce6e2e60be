namespace Veltra.Framework;

/// <summary>A control whose template says what it is to be bound to. Nothing reads that yet.</summary>
public interface IBindable
{
    string paramName { get; }
    string data { get; }
}
