/*
 * Carries a diagnostic between generator steps as plain values: At takes a symbol's location
 * apart, and ToDiagnostic puts it together again when the mistake is reported.
 */
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Halvane.Generator;

/// <summary>A mistake in a declaration, with its place in the source.</summary>
sealed record Mistake(DiagnosticDescriptor Rule, string Path, TextSpan Span, LinePositionSpan Lines, EquatableArray<string> Arguments)
{
    public static Mistake At(ISymbol symbol, DiagnosticDescriptor rule, params string[] arguments)
    {
        // A symbol without a place in source gets an empty path, which ToDiagnostic turns back
        // into Location.None.
        var location = symbol.Locations.FirstOrDefault(place => place.IsInSource) ?? Location.None;
        return new(rule, location.SourceTree?.FilePath ?? "", location.SourceSpan, location.GetLineSpan().Span, new(arguments));
    }

    public Diagnostic ToDiagnostic() =>
        Diagnostic.Create(Rule, Path.Length == 0 ? Location.None : Location.Create(Path, Span, Lines), Arguments.Items);
}
