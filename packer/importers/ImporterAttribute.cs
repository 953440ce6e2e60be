using System;

namespace Packer;

/// <summary>Marks an <see cref="IImporter"/> with the endings of the files that it reads, each with its dot.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ImporterAttribute(params string[] endings) : Attribute
{
    public string[] Endings { get; } = endings;
}
