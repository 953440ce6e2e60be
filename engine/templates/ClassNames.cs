using System;
using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Engine;

/// <summary>
/// The classes of the game's modules by name; rebuilt when a module was added. The names come from the metadata, and a class is loaded
/// when it is looked up: there are thousands, and loading them all delays the first frame.
/// </summary>
sealed class ClassNames
{
    static ClassNames? s_current;

    readonly ImmutableArray<Assembly> _modules = Modules.All;
    readonly ILookup<string, Entry> _byName, _byFullName;

    ClassNames()
    {
        Entry[] entries = [.. _modules.SelectMany(Read)];
        _byName = entries.ToLookup(static entry => entry.Name);
        _byFullName = entries.ToLookup(static entry => entry.FullName);
    }

    static ClassNames Current => s_current is { } names && names._modules == Modules.All ? names : s_current = new();

    /// <summary>The classes of that name or full name.</summary>
    public static IEnumerable<Type> Find(string name) =>
        Current._byName[name].Union(Current._byFullName[name]).Select(static entry => entry.Type);

    /// <summary>The class of that full name, as <see cref="SavedType.NameOf(Type)"/> returns it.</summary>
    public static Type? Named(string fullName) => Current._byFullName[fullName].FirstOrDefault()?.Type;

    /// <summary>The classes that can have objects: none that are abstract, static, generic or interfaces.</summary>
    static IEnumerable<Entry> Read(Assembly module)
    {
        var metadata = Modules.MetadataOf(module);
        foreach (var handle in metadata.TypeDefinitions)
        {
            var type = metadata.GetTypeDefinition(handle);
            if ((type.Attributes & TypeAttributes.Abstract) != 0 || type.GetGenericParameters().Count > 0) continue;
            yield return new(module.ManifestModule, MetadataTokens.GetToken(handle), metadata.GetString(type.Name), FullName(metadata, type));
        }
    }

    static string FullName(MetadataReader metadata, TypeDefinition type)
    {
        var outer = type.GetDeclaringType();
        var place = outer.IsNil ? metadata.GetString(type.Namespace) : FullName(metadata, metadata.GetTypeDefinition(outer));
        var name = metadata.GetString(type.Name);
        return place == "" ? name : place + "." + name;
    }

    sealed class Entry(Module module, int token, string name, string fullName)
    {
        public string Name => name;
        public string FullName => fullName;
        public Type Type => module.ResolveType(token);
    }
}
