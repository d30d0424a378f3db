using System;
using System.Linq;
using System.Threading;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Halvane.Generator;

/// <summary>Offers each class with attributes, on itself or on a field, once to a writer.</summary>
static class ClassPipeline
{
    public static void Register(IncrementalGeneratorInitializationContext context, Func<INamedTypeSymbol, Compilation, GeneratedFile?> write)
    {
        var files = context.SyntaxProvider
            .CreateSyntaxProvider(static (node, _) => HasAttributes(node), (found, cancel) => Find(found, cancel) is { } type ? write(type, found.SemanticModel.Compilation) : null)
            .Where(static file => file is not null);
        context.RegisterSourceOutput(files, static (output, file) => file!.AddTo(output));
    }

    static bool HasAttributes(SyntaxNode node) =>
        node is ClassDeclarationSyntax or RecordDeclarationSyntax && node is TypeDeclarationSyntax type
        && (type.AttributeLists.Count > 0 || type.Members.Any(static member => member is FieldDeclarationSyntax { AttributeLists.Count: > 0 }));

    /// <summary>A class in several files is found once for each of them; only the first one counts.</summary>
    static INamedTypeSymbol? Find(GeneratorSyntaxContext found, CancellationToken cancel) =>
        found.SemanticModel.GetDeclaredSymbol(found.Node, cancel) is INamedTypeSymbol type
        && type.DeclaringSyntaxReferences.Select(part => part.GetSyntax(cancel)).First(HasAttributes) == found.Node
            ? type
            : null;
}
