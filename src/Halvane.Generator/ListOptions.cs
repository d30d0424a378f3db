using Microsoft.CodeAnalysis;

namespace Halvane.Generator;

/// <summary>What only list members have.</summary>
sealed class ListOptions(ITypeSymbol item, ITypeSymbol mutation, string access)
{
    public ITypeSymbol Item { get; } = item;

    /// <summary>The type of an edit of the list.</summary>
    public ITypeSymbol Mutation { get; } = mutation;

    /// <summary>The runtime class for this kind of list, without its type arguments.</summary>
    public string Access { get; } = access;

    /// <summary>The list announces its edits itself, so the owner listens to it.</summary>
    public bool Publishes => Access == "CollectionListAccess";

    public string PropertyName { get; private set; } = "";
    public bool IsPublic { get; private set; }
    public bool AllowNullItems { get; private set; }
    public bool AllowDuplicateReferences { get; private set; }

    /// <summary>The items are values that can detach themselves from the caller's.</summary>
    public bool DetachItems { get; private set; }

    public static ListOptions? Read(AttributeData attribute, IFieldSymbol field, StateClass state)
    {
        var (item, access) = field.Type switch
        {
            IArrayTypeSymbol { Rank: 1 } array => (array.ElementType, "ArrayListAccess"),
            INamedTypeSymbol { Name: "List", TypeArguments.Length: 1 } list => (list.TypeArguments[0], "PlainListAccess"),
            INamedTypeSymbol { Name: "StyledList" or "TypedList" } list when list.IsHalvane(list.Name) => (list.TypeArguments[0], "CollectionListAccess"),
            _ => (null, ""),
        };
        if (item is null || state.Compilation.GetTypeByMetadataName("Halvane.StateListMutation`1") is not { } mutation)
        {
            state.Report(field, Rules.ListType, field.Name, field.Type.Short());
            return null;
        }
        return new(item, mutation.Construct(item), access)
        {
            PropertyName = attribute.Option("Name", Symbols.PublicName(field.Name)),
            IsPublic = attribute.Option("IsPublic", true),
            AllowNullItems = attribute.Option("AllowNullItems", true),
            AllowDuplicateReferences = attribute.Option("AllowDuplicateReferences", true),
            DetachItems = item is { IsValueType: true, TypeKind: not TypeKind.TypeParameter } && item.Implements("IStateSnapshot"),
        };
    }
}
