/*
 * Runs RowGenerator through a Roslyn driver on a three-line schema, a note, a good table and one
 * bad line, and checks that the bad line is reported where it stands. The good table SDAé gives
 * the cases of a repeated name and of an equal hash something to clash with.
 */
using System.Threading;
using Analyzers;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;
using Xunit;

namespace Tests.Analyzers;

public class RowGeneratorTests
{
    [Theory]
    [InlineData("SDBoat long ID:int", "int or text")]
    [InlineData("SDBoat int ID:double", "found ID:double")]
    [InlineData("SDBoat int class:text", "found class:text")]
    [InlineData("SDBoat int ID:int ID:text", "column ID stands twice")]
    [InlineData("SDAé int ID:int", "SDAé stands twice")]
    [InlineData("SDBf int ID:int", "same hash as SDAé")]
    public void A_bad_line_of_the_schema_stops_the_build_at_that_line(string line, string reason)
    {
        CSharpGeneratorDriver.Create([new RowGenerator().AsSourceGenerator()], [new Schema($"# note\nSDAé text ID:int\n{line}\n")])
            .RunGeneratorsAndUpdateCompilation(CSharpCompilation.Create("Tables"), out _, out var complaints);
        // These are the generator's own diagnostics, so the compilation needs no references;
        // Single also fails if one bad line draws two complaints.
        var complaint = Assert.Single(complaints);
        // Roslyn counts lines from zero: the note is 0, SDAé is 1, the case's line is 2.
        Assert.Equal((DiagnosticSeverity.Error, 2), (complaint.Severity, complaint.Location.GetLineSpan().StartLinePosition.Line));
        Assert.Contains(reason, complaint.GetMessage());
    }

    sealed class Schema(string text) : AdditionalText
    {
        public override string Path => "tables.schema";

        public override SourceText GetText(CancellationToken cancellationToken) => SourceText.From(text);
    }
}
