using System;

namespace KZ;

/// <summary>Thrown for a cell of a battle table that can't be used. The code that runs the row logs it and skips the row.</summary>
/// <param name="cell">The whole cell, by which the row's column is found.</param>
public sealed class BattleCellException(string cell, string reason) : Exception(reason)
{
    public string Cell => cell;
}
