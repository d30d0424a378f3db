using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Halvane.Generator;

/// <summary>
/// Silences the compiler about fields and properties that nothing seems to set: a template fills the ones marked [Wired], the container those
/// marked [Inject].
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class FilledFieldSuppressor : DiagnosticSuppressor
{
    static readonly SuppressionDescriptor[] s_suppressions =
        [.. new[] { "CS0169", "CS0649", "CS8618" }.Select(id => new SuppressionDescriptor("HVS" + id.Substring(2), id, "Filled by a template or the container"))];

    public override ImmutableArray<SuppressionDescriptor> SupportedSuppressions { get; } = [.. s_suppressions];

    public override void ReportSuppressions(SuppressionAnalysisContext context)
    {
        foreach (var diagnostic in context.ReportedDiagnostics)
            if (diagnostic.AdditionalLocations.Append(diagnostic.Location).Any(place => IsFilled(place, context)))
                context.ReportSuppression(Suppression.Create(s_suppressions.First(known => known.SuppressedDiagnosticId == diagnostic.Id), diagnostic));
    }

    /// <summary>A warning about a constructor names the member it is about in a second place.</summary>
    static bool IsFilled(Location place, SuppressionAnalysisContext context)
    {
        var node = place.SourceTree?.GetRoot(context.CancellationToken).FindNode(place.SourceSpan);
        if (node is not (VariableDeclaratorSyntax or PropertyDeclarationSyntax)) return false;
        var member = context.GetSemanticModel(node.SyntaxTree).GetDeclaredSymbol(node, context.CancellationToken);
        return member?.GetAttributes().Any(attribute => attribute.AttributeClass is { Name: "WiredAttribute" or "InjectAttribute" }) == true;
    }
}
