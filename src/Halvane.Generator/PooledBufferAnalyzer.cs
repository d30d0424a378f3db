/*
 * Reports fields and properties through which a pooled buffer would be handed out as a copy.
 * Initialize registers Check, which may run for several symbols at once and keeps no state between
 * them.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Halvane.Generator;

/// <summary>Finds pooled buffers that can't be changed in place. The compiler has nothing against them: it lets every call work on a copy.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class PooledBufferAnalyzer : DiagnosticAnalyzer
{
    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rules.BufferCopied];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterSymbolAction(Check, SymbolKind.Field, SymbolKind.Property);
    }

    static void Check(SymbolAnalysisContext context)
    {
        // The backing field of a get-only auto-property is read-only but implicitly declared, so
        // it is left out and the property is reported once. A property that returns by ref passes,
        // because it hands out the buffer itself.
        var type = context.Symbol switch
        {
            IFieldSymbol { IsReadOnly: true, IsImplicitlyDeclared: false } field => field.Type,
            IPropertySymbol { ReturnsByRef: false } property => property.Type,
            _ => null,
        };
        if (type?.IsHalvane("PooledBuffer") == true)
            context.ReportDiagnostic(Diagnostic.Create(Rules.BufferCopied, context.Symbol.Locations[0], context.Symbol.Name));
    }
}
