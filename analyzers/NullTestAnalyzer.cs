/*
 * Reports an error wherever a value of an engine, Lua state or reference class is tested for null
 * by syntax that skips the class's own == operator, such as ?., ??, ??= and patterns. Initialize
 * looks the root classes up once per compilation and registers Check for the operation kinds that
 * can hide such a test. Check reduces each operation to the static type of the tested value, or to
 * null if the operation is no null test, and reports the types that fit a root.
 */
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Analyzers;

/// <summary>
/// Refuses null tests that bypass the operators of engine objects, Lua states and references:
/// only those operators know that a destroyed object equals null.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class NullTestAnalyzer : DiagnosticAnalyzer
{
    /// <summary>Classes whose destroyed instances equal null, derived ones included. A project need not know them all.</summary>
    static readonly string[] Roots = ["Engine.EngineObject", "Scripting.LuaState", "Scripting.LuaReference"];

    static readonly DiagnosticDescriptor Rule = new(
        "ENGINE001",
        "Null test that takes a destroyed object for a living one",
        "This test takes a destroyed {0} for a living one: write 'x == null' instead, "
            + "for an engine object also 'if (x)' or 'EngineObject.Exists(x)'",
        "Engine",
        DiagnosticSeverity.Error,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        // Check may then run on several threads at once. It gets by with its arguments and locals,
        // and the roots are only read.
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(start =>
        {
            // A class that the compilation can't resolve comes back as null and is dropped here.
            // With none left, no operation is looked at.
            ITypeSymbol[] roots = [.. Roots.Select(start.Compilation.GetTypeByMetadataName).OfType<ITypeSymbol>()];
            if (roots.Length == 0)
                return;
            start.RegisterOperationAction(
                found => Check(found, roots),
                OperationKind.ConditionalAccess,
                OperationKind.Coalesce,
                OperationKind.CoalesceAssignment,
                OperationKind.IsType,
                OperationKind.ConstantPattern,
                OperationKind.TypePattern,
                OperationKind.DeclarationPattern,
                OperationKind.RecursivePattern);
        });
    }

    static void Check(OperationAnalysisContext context, ITypeSymbol[] roots)
    {
        // "x is null" reaches the constant pattern, while "x is 5" falls through to null. "x is
        // var y" also matches null, so it tests nothing and falls through as well.
        var tested = context.Operation switch
        {
            IConditionalAccessOperation access => access.Operation.Type,
            ICoalesceOperation coalesce => coalesce.Value.Type,
            ICoalesceAssignmentOperation assignment => assignment.Target.Type,
            IConstantPatternOperation { Value.ConstantValue: { HasValue: true, Value: null } } pattern => pattern.InputType,
            IIsTypeOperation test => UnlessNull(test.ValueOperand.Type, test.TypeOperand),
            ITypePatternOperation pattern => UnlessNull(pattern.InputType, pattern.MatchedType),
            IDeclarationPatternOperation { MatchesNull: false } pattern => UnlessNull(pattern.InputType, pattern.MatchedType),
            IRecursivePatternOperation pattern => UnlessNull(pattern.InputType, pattern.MatchedType),
            _ => null,
        };
        if (tested != null && roots.Any(root => Fits(tested, root)))
            context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), tested.Name));

        // A test for a type that the value has anyway fails for null alone.
        ITypeSymbol? UnlessNull(ITypeSymbol? input, ITypeSymbol? matched) =>
            input != null && matched != null && Fits(input, matched) ? input : null;

        // Holds for the same class, a base class or an interface of it. From a derived class to
        // EngineObject fits, so that type test can fail only for null; from EngineObject to a
        // derived class needs a cast, so it is a real question about the type and goes unreported.
        bool Fits(ITypeSymbol type, ITypeSymbol target)
        {
            var conversion = context.Compilation.ClassifyCommonConversion(type, target);
            return conversion.IsIdentity || conversion is { IsImplicit: true, IsReference: true };
        }
    }
}
