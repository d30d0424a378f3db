using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Halvane.Generator;

static class Symbols
{
    static readonly SymbolDisplayFormat s_full = SymbolDisplayFormat.FullyQualifiedFormat.AddMiscellaneousOptions(
        SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier);

    /// <summary>The type as generated code names it from anywhere.</summary>
    public static string Full(this ITypeSymbol type) => type.ToDisplayString(s_full);

    /// <summary>The same where code doesn't care about nulls.</summary>
    public static string Plain(this ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);

    /// <summary>The type as a person would write it.</summary>
    public static string Short(this ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat);

    public static bool IsOptional(this ITypeSymbol type) => type.OriginalDefinition.SpecialType == SpecialType.System_Nullable_T;

    /// <summary>What reads and writes values of the type without knowing it.</summary>
    public static string Adapter(this ITypeSymbol type) => type.IsOptional()
        ? $"PropertyValueAdapters.DeclaredOptional<{((INamedTypeSymbol)type).TypeArguments[0].Full()}>()"
        : $"PropertyValueAdapters.Declared<{type.Full()}>()";

    /// <summary>The method as it is called through an owner, which ends in a dot or is empty.</summary>
    public static string Call(this IMethodSymbol method, string owner) => (method.IsStatic ? "" : owner) + method.Name;

    public static bool Implements(this ITypeSymbol type, string name) => type.AllInterfaces.Any(implemented => implemented.IsHalvane(name));

    public static AttributeData? Attribute(this ISymbol symbol, string name) =>
        symbol.GetAttributes().FirstOrDefault(attribute =>
            attribute.AttributeClass is { } type && type.Name == name && type.ContainingNamespace.Name == "Halvane");

    public static bool Has(this ISymbol symbol, string attribute) => symbol.Attribute(attribute) is not null;

    public static IEnumerable<INamedTypeSymbol> WithBases(this INamedTypeSymbol type)
    {
        for (var current = type; current is not null; current = current.BaseType)
            yield return current;
    }

    /// <summary>The type and those that it stands in.</summary>
    public static IEnumerable<INamedTypeSymbol> WithOuter(this INamedTypeSymbol type)
    {
        for (var current = type; current is not null; current = current.ContainingType)
            yield return current;
    }

    public static bool IsHalvane(this ITypeSymbol type, string name) => type.Name == name && type.ContainingNamespace?.Name == "Halvane";

    public static T Option<T>(this AttributeData attribute, string name, T otherwise) =>
        attribute.NamedArguments.FirstOrDefault(argument => argument.Key == name).Value is { IsNull: false, Value: T value } ? value : otherwise;

    public static string? MethodName(this AttributeData attribute) =>
        attribute.ConstructorArguments.Length > 0 ? attribute.ConstructorArguments[0].Value as string : null;

    /// <summary>A field's name as it must be written in code.</summary>
    public static string Code(this ISymbol symbol) =>
        SyntaxFacts.GetKeywordKind(symbol.Name) == SyntaxKind.None ? symbol.Name : "@" + symbol.Name;

    /// <summary>The name that a field's property gets.</summary>
    public static string PublicName(string field)
    {
        var name = field.TrimStart('_');
        return name.Length == 0 ? "Value" : char.ToUpperInvariant(name[0]) + name.Substring(1);
    }

    /// <summary>The modifier for a member of that type: it can't be seen further than the type, and need not be seen further than its owner.</summary>
    public static string Visibility(this ITypeSymbol type, INamedTypeSymbol owner)
    {
        var reach = type.Reach();
        return reach >= owner.Reach() ? "public" : reach == Reaches.Assembly ? "internal" : "private";
    }

    /// <summary>Any code of the project can name it.</summary>
    public static bool IsNameable(this ITypeSymbol type) => type.Reach() > Reaches.Class;

    enum Reaches { Class, Assembly, Everywhere }

    static Reaches Reach(this ITypeSymbol? type) => type switch
    {
        IArrayTypeSymbol array => array.ElementType.Reach(),
        INamedTypeSymbol named => named.TypeArguments.Select(Reach).Append(named.ContainingType.Reach()).Append(named.DeclaredAccessibility switch
        {
            Accessibility.Public => Reaches.Everywhere,
            Accessibility.Internal or Accessibility.ProtectedOrInternal => Reaches.Assembly,
            _ => Reaches.Class,
        }).Min(),
        _ => Reaches.Everywhere,
    };
}
