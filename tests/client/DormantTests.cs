/*
 * Compiles the client's sources in memory and fails when code outside the dormant folders names
 * something declared only inside them. The test parses the files together with Trespasser, Compile
 * joins them so that names can be bound, and UsesOfDormant returns each use as path, line and
 * name. Trespasser's four known uses prove that the search still finds each kind; they are then
 * taken away, and what is left must be empty.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Xunit;

namespace Tests;

public class DormantTests
{
    /// <summary>Uses an attribute, a class, an extension method and a member of a live class, all declared in dormant folders.</summary>
    const string Trespasser = """
        using Veltra.Framework;
        class Trespasser
        {
            [Label("")] FSMControl? _machine;
            void Use(Engine.SceneObject thing) => thing.UniqueAddComponent<Engine.Camera>();
            string Use() => GNBehaviorTree.BTAsset.TagForNodeType(null!);
        }
        """;

    [Fact]
    public void Live_code_uses_nothing_from_dormant_folders()
    {
        string root = Path.GetDirectoryName(SamplePackage.Source)!;
        string[] files = Directory.GetFiles(Path.Combine(root, "client"), "*.cs", SearchOption.AllDirectories);
        // IsDormant looks for the prefix "client/serializer/", which only a path relative to the
        // root can have.
        var client = files.AsParallel().Select(file => Parse(File.ReadAllText(file), Path.GetRelativePath(root, file)));

        string[] uses = [.. UsesOfDormant(Compile([.. client, Parse(Trespasser, "Trespasser")]))];

        string[] found =
        [
            "Trespasser(4): Label", "Trespasser(4): FSMControl", "Trespasser(5): UniqueAddComponent", "Trespasser(6): TagForNodeType",
        ];
        // Compared before the live uses, since an empty result would mean nothing if the search
        // had gone blind.
        Assert.Equal(found, uses.Where(use => use.StartsWith("Trespasser")));
        string live = string.Join('\n', uses.Except(found));
        Assert.True(live == "", "Move what these use out of its dormant folder:\n" + live);
    }

    /// <summary>
    /// Collects the dormant symbols first, then looks for names that bind to them. A dormant member
    /// of a live class stays in the set, because naming its class gives no sign of it.
    /// </summary>
    static IEnumerable<string> UsesOfDormant(Compilation compilation)
    {
        // The members of a dormant class are used through its name, all but the extension methods.
        var dormant = compilation.GetSymbolsWithName(_ => true, SymbolFilter.TypeAndMember)
            .Where(IsDormant)
            .Where(symbol => symbol is IMethodSymbol { IsExtensionMethod: true }
                || symbol.ContainingType is not { } outer || !IsDormant(outer))
            .ToHashSet(SymbolEqualityComparer.Default);
        // An attribute can be written without the end of its name.
        var names = dormant.SelectMany(symbol => new[] { symbol.Name, symbol.Name.Replace("Attribute", "") }).ToHashSet();

        // The text of a name is compared first, which spares binding the many names that can't
        // match. Binding then decides, so a live symbol that merely shares a dormant one's name
        // isn't reported.
        return compilation.SyntaxTrees.Where(tree => !IsDormant(tree)).AsParallel().SelectMany(tree =>
        {
            var model = compilation.GetSemanticModel(tree);
            return from name in tree.GetRoot().DescendantNodes().OfType<SimpleNameSyntax>()
                   where names.Contains(name.Identifier.Text)
                   where model.GetSymbolInfo(name).Symbol is { } symbol && dormant.Contains(Declaration(symbol))
                   select $"{tree.FilePath}({tree.GetLineSpan(name.Span).StartLinePosition.Line + 1}): {name.Identifier.Text}";
        });
    }

    /// <summary>
    /// Each part of a partial class has to be dormant: BTAsset has a live part and so is live,
    /// while its TagForNodeType is dormant. All is true for an empty list, so a symbol without
    /// source would count as dormant too.
    /// </summary>
    static bool IsDormant(ISymbol symbol) => symbol.DeclaringSyntaxReferences.All(part => IsDormant(part.SyntaxTree));

    /// <summary>
    /// Trespasser's path matches neither test, so it is searched like live code.
    /// </summary>
    static bool IsDormant(SyntaxTree tree) => tree.FilePath.Contains("/dormant/") || tree.FilePath.StartsWith("client/serializer/");

    /// <summary>What the name stands for, without type arguments; for an attribute's constructor its class.</summary>
    static ISymbol Declaration(ISymbol symbol) => symbol switch
    {
        IMethodSymbol { MethodKind: MethodKind.Constructor } constructor => constructor.ContainingType,
        IMethodSymbol { ReducedFrom: { } extension } => extension,
        _ => symbol.OriginalDefinition,
    };

    static SyntaxTree Parse(string text, string path) => CSharpSyntaxTree.ParseText(text, new(LanguageVersion.Preview), path);

    /// <summary>Without the generated row classes, which aren't needed to find the rest.</summary>
    static CSharpCompilation Compile(SyntaxTree[] sources)
    {
        string[] assemblies = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator);
        // Client.dll holds the same types that are compiled here from source, so a reference to it
        // would declare them twice.
        var references = assemblies
            .Where(file => Path.GetFileName(file) != "Client.dll")
            .Select(file => MetadataReference.CreateFromFile(file));
        return CSharpCompilation.Create("Client", sources, references, new(OutputKind.DynamicallyLinkedLibrary));
    }
}
