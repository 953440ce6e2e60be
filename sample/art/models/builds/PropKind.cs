namespace Modelling;

/// <summary>How a biped strikes.</summary>
enum PropKind
{
    /// <summary>Swung with both hands.</summary>
    Pole,
    Bow,

    /// <summary>Swung with one hand, or the bare fist.</summary>
    OneHand,
}
