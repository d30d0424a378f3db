using System.Linq;
using System.Threading;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Halvane.Generator;

/// <summary>Writes the members around the state fields of a class: properties that announce their changes, and the tables behind them.</summary>
[Generator(LanguageNames.CSharp)]
public sealed class StateGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.SyntaxProvider
            .CreateSyntaxProvider(static (node, _) => MayHoldState(node), static (found, cancel) => Generate(found, cancel))
            .Where(static file => file is not null);
        context.RegisterSourceOutput(files, static (output, file) => file!.AddTo(output));
    }

    static bool MayHoldState(SyntaxNode node) =>
        node is ClassDeclarationSyntax type
        && (type.AttributeLists.Count > 0 || type.Members.Any(static member => member is FieldDeclarationSyntax { AttributeLists.Count: > 0 }));

    static GeneratedFile? Generate(GeneratorSyntaxContext found, CancellationToken cancel)
    {
        if (found.SemanticModel.GetDeclaredSymbol(found.Node, cancel) is not INamedTypeSymbol type) return null;
        // A class in several files is found once for each of them.
        if (type.DeclaringSyntaxReferences.Select(part => part.GetSyntax(cancel)).First(MayHoldState) != found.Node) return null;

        return StateClass.Read(type, found.SemanticModel.Compilation) is { } state ? StateClassWriter.Write(state) : null;
    }
}
