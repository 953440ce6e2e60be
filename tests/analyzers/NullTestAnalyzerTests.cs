/*
 * Checks which null tests NullTestAnalyzer reports, by compiling small sources in memory and
 * running it over them. Each case is one line of C#, which Check puts into the method inside
 * Around; Run compiles the result, insists that it has no errors, and returns the ids of what the
 * analyzer found. Refuses expects exactly one ENGINE001, Accepts nothing at all, so Around itself
 * must stay free of findings.
 */
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Analyzers;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Xunit;

namespace Tests.Analyzers;

public class NullTestAnalyzerTests
{
    /// <summary>
    /// Taken from the folder of the runtime that runs the tests. CoreLib holds the basic types,
    /// System.Runtime is the name other assemblies know them by, and System.Linq serves the case
    /// with FirstOrDefault.
    /// </summary>
    static readonly MetadataReference[] Runtime =
    [
        .. new[] { "System.Private.CoreLib.dll", "System.Runtime.dll", "System.Linq.dll" }
            .Select(name => MetadataReference.CreateFromFile(Path.Combine(Path.GetDirectoryName(typeof(object).Assembly.Location)!, name))),
    ];

    /// <summary>
    /// The parameters cover the ways a type can be an engine object: directly, as T, and as U only
    /// by way of T; V, object, IThing and string are the counterparts that are not. Replace minds
    /// case, so LINE is the one place filled and the method Line keeps its name. The final return
    /// lets cases compile that return nothing, such as a switch statement.
    /// </summary>
    const string Around = """
        using System.Linq;
        namespace Engine
        {
            public abstract class EngineObject
            {
                public static bool operator ==(EngineObject? a, EngineObject? b) => ReferenceEquals(a, b);
                public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);
                public static implicit operator bool(EngineObject? x) => x != null;
                public static bool Exists(object? x) => x != null;
                public override bool Equals(object? x) => base.Equals(x);
                public override int GetHashCode() => 0;
            }
        }
        namespace Scripting
        {
            public sealed class LuaState;
            public abstract class LuaReference;
        }
        interface IThing;
        class Thing : Engine.EngineObject, IThing { public int Size; public Thing? Next; public int this[int i] => i; }
        class Special : Thing;
        class Box { public Thing? Content; }
        class Code<T, U, V> where T : Engine.EngineObject where U : T where V : class
        {
            object? Line(
                Thing? thing, Thing?[] things, T? constrained, U? twice, V? open, object? any, IThing? face, Box? box, string? text)
            {
                LINE
                return null;
            }
        }
        """;

    /// <summary>
    /// These forms test the bare reference and pass by the == that EngineObject defines. A type
    /// pattern counts when the static type already satisfies it: "thing is Thing" and "thing is
    /// IThing" can fail only on null. In "box?.Content?.Size" just the second ?. is a finding,
    /// since Box is a plain class; two would break the comparison with a single id.
    /// </summary>
    [Theory]
    [InlineData("return thing?.Next;")]
    [InlineData("return thing?[0];")]
    [InlineData("return (any as Scripting.LuaState)?.ToString();")]
    [InlineData("return (any as Scripting.LuaReference) is null;")]
    [InlineData("return things.FirstOrDefault()?.Size;")]
    [InlineData("return constrained?.ToString();")]
    [InlineData("return twice?.ToString();")]
    [InlineData("return box?.Content?.Size;")]
    [InlineData("return thing ?? new Thing();")]
    [InlineData("thing ??= new Thing();")]
    [InlineData("return thing is null;")]
    [InlineData("return thing is not null;")]
    [InlineData("return constrained is null;")]
    [InlineData("return thing is { };")]
    [InlineData("return thing is { Size: 3 };")]
    [InlineData("return thing is Special { Size: 3 } or null;")]
    [InlineData("return thing is Thing;")]
    [InlineData("return thing is Thing same;")]
    [InlineData("return thing is IThing;")]
    [InlineData("return box is { Content: null };")]
    [InlineData("return (thing, text) is (null, _);")]
    [InlineData("switch (thing) { case null: break; }")]
    [InlineData("switch (thing) { case Special or null: break; }")]
    [InlineData("return thing switch { null => 1, _ => 2 };")]
    [InlineData("return thing switch { not null => 1, _ => 2 };")]
    public async Task Refuses(string line) => Assert.Equal(["ENGINE001"], await Check(line));

    /// <summary>
    /// Comparisons and the conversion to bool run the class's own operators. "thing is Special"
    /// asks for a narrower type, so it is more than a null test. What counts is the static type:
    /// after a cast to object, the same "is null" passes.
    /// </summary>
    [Theory]
    [InlineData("return thing == null || thing != null || thing;")]
    [InlineData("return thing ? thing.Next : null;")]
    [InlineData("return Engine.EngineObject.Exists(face);")]
    [InlineData("return thing is Special;")]
    [InlineData("return thing is Special { Size: 3 } special ? special : null;")]
    [InlineData("return thing switch { Special => 1, _ => 2 };")]
    [InlineData("return any is Thing { Size: 3 };")]
    [InlineData("return (object?)thing is null;")]
    [InlineData("return text?.Length ?? face ?? any ?? open;")]
    [InlineData("return any is null || face is null || open is null || text is { Length: 1 };")]
    [InlineData("switch (text) { case null: break; }")]
    public async Task Accepts(string line) => Assert.Empty(await Check(line));

    /// <summary>
    /// Goes to Run directly, because Around would declare Engine.EngineObject.
    /// </summary>
    [Fact]
    public async Task IsSilentWhereNoEngineObjectIsKnown() =>
        Assert.Empty(await Run("class C { bool M(C? c) => c is null; }"));

    static Task<string[]> Check(string line) => Run(Around.Replace("LINE", line));

    static async Task<string[]> Run(string source)
    {
        var compilation = CSharpCompilation.Create(
            "Checked",
            [CSharpSyntaxTree.ParseText(source)],
            Runtime,
            new(OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable));
        // A mistyped case would otherwise pass Accepts without having tested anything. Warnings
        // are let through, as most cases leave the final return of Around unreachable.
        Assert.Empty(compilation.GetDiagnostics().Where(d => d.Severity == DiagnosticSeverity.Error));
        // Gives the analyzer's findings without the compiler's warnings. If the analyzer throws,
        // that is reported as a diagnostic with another id, which fails the test.
        var found = await compilation.WithAnalyzers([new NullTestAnalyzer()]).GetAnalyzerDiagnosticsAsync();
        return [.. found.Select(d => d.Id)];
    }
}
