using System;
using System.Collections.Generic;

namespace Scripting;

/// <summary>A line of the binding list.</summary>
abstract record BindingLine(string Name, string Scope)
{
    /// <summary>The dotted name by which a script reaches it from the globals.</summary>
    public string Path => Join(Scope, Name);

    public static string Join(string scope, string name) => scope == "" ? name : $"{scope}.{name}";
}

sealed record BindingScope(string Name, string Scope) : BindingLine(Name, Scope)
{
    public List<BindingLine> Lines { get; } = [];
}

/// <summary>A type to bind. <paramref name="Type"/> is null when its class, or a type argument, doesn't exist: a test finds it.</summary>
sealed record BindingEntry(string Name, string Scope, BindingKind Kind, Type? Type, string[] LeftOut)
    : BindingLine(Name, Scope);

enum BindingKind { Type, Delegate, Preload }
