namespace Modelling;

/// <summary>The material of a shape.</summary>
enum Finish
{
    Lit,

    /// <summary>Shines by itself.</summary>
    Bright,
}
