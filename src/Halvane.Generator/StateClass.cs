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
        Marker = compilation.Assembly.Attribute("GenerateStateAccessorsAttribute")?.Option<string?>("Marker", null);
        Parent = type.WithBases().Skip(1).FirstOrDefault(IsStateClass);
    }

    public INamedTypeSymbol Type { get; }
    public Compilation Compilation { get; }

    /// <summary>The field attribute whose members form a table of their own.</summary>
    public string? Marker { get; }

    /// <summary>The nearest base class with generated state members.</summary>
    public INamedTypeSymbol? Parent { get; }

    public List<StateMemberModel> Members { get; } = [];
    public IReadOnlyList<Mistake> Mistakes => mistakes;

    /// <summary>It gets the event, unless a base class has it.</summary>
    public bool IsSource => Type.Has("StateSourceAttribute") && !Type.WithBases().Skip(1).Any(type => type.Has("StateSourceAttribute"));

    /// <summary>Whether the class or a base can publish a change.</summary>
    public bool CanPublish => Type.WithBases().Any(type => type.Has("StateSourceAttribute") || type.GetMembers("PublishStateChange").Length > 0);

    /// <summary>Scene components and assets are never copied by the state model.</summary>
    public bool IsCopyable => !Type.WithBases().Any(type => type.Name == "EngineObject");

    /// <summary>Its links are kept by the first class of a family that has any.</summary>
    public bool StartsLinks => HasLinks(Type) && !Type.WithBases().Skip(1).Any(HasLinks);

    /// <summary>The class's name as it is written inside itself.</summary>
    public string Name => Type.Short();

    public static StateClass? Read(INamedTypeSymbol type, Compilation compilation)
    {
        if (!IsStateClass(type)) return null;
        var state = new StateClass(type, compilation);
        if (type.IsRecord)
        {
            state.Report(type, Rules.Record, type.Name);
            return state;
        }
        foreach (var field in type.GetMembers().OfType<IFieldSymbol>())
            if (StateMemberModel.Read(field, state) is { } member)
                state.Members.Add(member);

        for (var partial = type; partial is not null; partial = partial.ContainingType)
            if (!IsPartial(partial)) state.Report(partial, Rules.NotPartial, partial.Name);
        if (state.IsCopyable && !type.IsAbstract && !type.InstanceConstructors.Any(constructor => constructor.Parameters.Length == 0))
            state.Report(type, Rules.NoEmptyConstructor, type.Name);
        return state;
    }

    /// <summary>
    /// The public properties that are no state members, the class's own first, then those of its bases up to the next state class. Of the
    /// engine's own classes only the name and the flags are taken: what else they have is their business.
    /// </summary>
    public IEnumerable<IPropertySymbol> PlainProperties()
    {
        var names = new HashSet<string>(Members.Where(member => member.Kind != StateMemberKind.Passive && member.List is null).Select(member => member.Name));
        var engine = Type.WithBases().FirstOrDefault(type => type.Name == "EngineObject")?.ContainingAssembly;
        return
            from type in Type.WithBases().TakeWhile(type => !SymbolEqualityComparer.Default.Equals(type, Parent))
            from property in type.GetMembers().OfType<IPropertySymbol>()
            // What hides another of its name does so here, too.
            where names.Add(property.Name) && !IsForbidden(property)
                && property is { DeclaredAccessibility: Accessibility.Public, GetMethod.DeclaredAccessibility: Accessibility.Public, IsStatic: false, IsIndexer: false,
                    RefKind: RefKind.None }
                && !property.Type.IsRefLikeType && property.Type is not IPointerTypeSymbol and not IFunctionPointerTypeSymbol and not { Name: "StateList" }
                && (!SymbolEqualityComparer.Default.Equals(type.ContainingAssembly, engine) || property.Name is "Name" or "HideFlags")
            select property;

        // So obsolete that using it is an error.
        static bool IsForbidden(IPropertySymbol property) => property.GetAttributes().Any(
            static attribute => attribute is { AttributeClass.Name: "ObsoleteAttribute", ConstructorArguments: { Length: 2 } told } && told[1].Value is true);
    }

    public void Report(ISymbol symbol, DiagnosticDescriptor rule, params string[] arguments) =>
        mistakes.Add(Mistake.At(symbol, rule, arguments));

    /// <summary>The methods of that name which the class may call, its own first. None is a mistake of the field that names them.</summary>
    public IMethodSymbol[] MethodsNamed(string name, IFieldSymbol field)
    {
        var methods = Type.WithBases().SelectMany(type => type.GetMembers(name)).OfType<IMethodSymbol>()
            .Where(method => Compilation.IsSymbolAccessibleWithin(method, Type)).ToArray();
        if (methods.Length == 0) Report(field, Rules.MethodMissing, field.Name, name, Type.Name);
        return methods;
    }

    /// <summary>Whether a value of the type can be passed to the parameter; a reference needs the very type.</summary>
    public bool Accepts(IParameterSymbol parameter, ITypeSymbol type) =>
        parameter.Type is ITypeParameterSymbol { TypeParameterKind: TypeParameterKind.Method }
        || (parameter.RefKind == RefKind.None
            ? ((CSharpCompilation)Compilation).ClassifyConversion(type, parameter.Type).IsImplicit
            : SymbolEqualityComparer.Default.Equals(type, parameter.Type));

    /// <summary>
    /// A class of this assembly is known by its attributes; of another one the private fields can't be seen, but what was generated can.
    /// </summary>
    static bool IsStateClass(INamedTypeSymbol type) => type.DeclaringSyntaxReferences.Length == 0
        ? type.GetTypeMembers("StateAccess").Length > 0
        : type.Has("StateSourceAttribute") || type.Has("StateHierarchyAttribute") || type.GetMembers().OfType<IFieldSymbol>().Any(IsState);

    static bool IsState(IFieldSymbol field) =>
        field.GetAttributes().Any(attribute => attribute.AttributeClass!.WithBases().Any(type => type.IsHalvane("StateDeclarationAttribute")));

    static bool HasLinks(INamedTypeSymbol type) => type.DeclaringSyntaxReferences.Length == 0
        ? type.Interfaces.Any(implemented => implemented.IsHalvane("ILinkedStateObject"))
        : type.GetMembers().OfType<IFieldSymbol>().Any(field => field.Has("StateLinkAttribute"));

    static bool IsPartial(INamedTypeSymbol type) =>
        type.DeclaringSyntaxReferences.All(part => part.GetSyntax() is TypeDeclarationSyntax syntax && syntax.Modifiers.Any(SyntaxKind.PartialKeyword));
}
