namespace KZ;

/// <summary>The row factory. Its bodies are generated from the schema.</summary>
public static partial class StaticDataHelper
{
    /// <summary>
    /// A new, empty row of the table whose name has this <see cref="StaticDataBase.BKDRHash"/>; null for an unknown table.
    /// </summary>
    public static partial StaticDataBase? GetInsByHashId(uint hashId);

    /// <summary>All tables, in the order of the schema.</summary>
    public static partial (string Name, bool IntKeys)[] Catalogue();
}
