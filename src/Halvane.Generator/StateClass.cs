using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Halvane.Generator;

/// <summary>What a class declares about its state.</summary>
sealed class StateClass
{
    readonly List<Mistake> mistakes = [];

    StateClass(INamedTypeSymbol type, Compilation compilation)
    {
        Type = type;
        Compilation = compilation;
    }

    public INamedTypeSymbol Type { get; }
    public Compilation Compilation { get; }
    public List<StateMemberModel> Members { get; } = [];
    public IReadOnlyList<Mistake> Mistakes => mistakes;

    public bool IsSource => Type.Has("StateSourceAttribute");
    public bool HoldsState => IsSource || Members.Count > 0 || mistakes.Count > 0;

    /// <summary>Whether the class or a base can publish a change.</summary>
    public bool CanPublish => Type.WithBases().Any(type => type.Has("StateSourceAttribute") || type.GetMembers("PublishStateChange").Length > 0);

    /// <summary>The class's name as it is written inside itself.</summary>
    public string Name => Type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat);

    public static StateClass Read(INamedTypeSymbol type, Compilation compilation)
    {
        var state = new StateClass(type, compilation);
        foreach (var field in type.GetMembers().OfType<IFieldSymbol>())
            if (StateMemberModel.Read(field, state) is { } member)
                state.Members.Add(member);

        if (state.HoldsState && !IsPartial(type))
            state.Report(type, Rules.NotPartial, type.Name);
        for (var outer = type.ContainingType; outer is not null && state.HoldsState; outer = outer.ContainingType)
            if (!IsPartial(outer)) state.Report(outer, Rules.NotPartial, outer.Name);
        return state;
    }

    public void Report(ISymbol symbol, DiagnosticDescriptor rule, params string[] arguments) =>
        mistakes.Add(Mistake.At(symbol, rule, arguments));

    /// <summary>The methods of that name which the class may call, its own first.</summary>
    public IEnumerable<IMethodSymbol> MethodsNamed(string name) =>
        Type.WithBases().SelectMany(type => type.GetMembers(name)).OfType<IMethodSymbol>()
            .Where(method => Compilation.IsSymbolAccessibleWithin(method, Type));

    /// <summary>Whether a value of the type can be passed to the parameter; a reference needs the very type.</summary>
    public bool Accepts(IParameterSymbol parameter, ITypeSymbol type) =>
        parameter.Type is ITypeParameterSymbol { TypeParameterKind: TypeParameterKind.Method }
        || (parameter.RefKind == RefKind.None
            ? ((CSharpCompilation)Compilation).ClassifyConversion(type, parameter.Type).IsImplicit
            : SymbolEqualityComparer.Default.Equals(type, parameter.Type));

    static bool IsPartial(INamedTypeSymbol type) =>
        type.DeclaringSyntaxReferences.All(part => part.GetSyntax() is TypeDeclarationSyntax syntax && syntax.Modifiers.Any(SyntaxKind.PartialKeyword));
}
