using System;

namespace KZ;

/// <summary>Marks a column whose cells name an asset. The generated row classes have it on the columns that the schema calls a path.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AssetPathAttribute : Attribute;
