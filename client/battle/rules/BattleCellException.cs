using System;

namespace KZ;

/// <summary>A cell of a battle table that can't be used. Whoever runs the row logs it once and passes the row over.</summary>
/// <param name="cell">The whole cell, by which the row's column is found.</param>
public sealed class BattleCellException(string cell, string reason) : Exception(reason)
{
    public string Cell => cell;
}
