/*
 * Reads the state attributes of one field into the options from which StateClassWriter writes
 * code. Read picks the kind, then looks up the named methods through StateClass and keeps
 * validators and link handlers as snippets of C#, not as symbols. The snippets are meant for
 * lambdas whose parameters are called o, source and change, so StateClassWriter.Options must keep
 * those names. Mistakes go to the StateClass, and reading mostly goes on after one.
 */
using System.Globalization;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Halvane.Generator;

enum StateMemberKind { Property, Field, List, Passive }

/// <summary>One state field and its options.</summary>
sealed class StateMemberModel
{
    StateMemberModel(IFieldSymbol field, StateMemberKind kind)
    {
        Field = field;
        Kind = kind;
    }

    public IFieldSymbol Field { get; }
    public StateMemberKind Kind { get; }
    public string Name => Symbols.PublicName(Field.Name);

    /// <summary>The method to call after a change; without one the change is published.</summary>
    public Hook? Hook { get; private set; }

    /// <summary>The call that checks a candidate, without its argument.</summary>
    public string? Validator { get; private set; }

    public bool Owned { get; private set; }
    /// <summary>
    /// True if the field carries the attribute whose full name is the assembly's Marker; without a
    /// Marker no field is marked.
    /// </summary>
    public bool Marked { get; private set; }

    /// <summary>For a link, the call that gets changes of the linked object.</summary>
    public string? Linked { get; private set; }

    /// <summary>The bounds of a number as literals of its type; null without bounds.</summary>
    public (string Min, string Max)? Bounds { get; private set; }

    public ListOptions? List { get; private set; }

    /// <summary>Checks, ownership and links take the whole way through the runtime; all others are set in place.</summary>
    public bool IsPlain => Validator is null && !Owned && Linked is null;

    public static StateMemberModel? Read(IFieldSymbol field, StateClass state)
    {
        // Passive wins over all other state attributes, whose options are then not read.
        if (field.Has("StatePassiveAttribute")) return new(field, StateMemberKind.Passive);

        var number = field.Attribute("NumberStatePropertyAttribute");
        var property = number ?? field.Attribute("StatePropertyAttribute");
        var list = field.Attribute("StateListAttribute") ?? field.Attribute("StateCollectionAttribute");
        // One attribute supplies the kind and the options: the number property goes before the
        // plain one, then come the lists, then [StateField]. A field with [StateProperty] and
        // [StateField] is therefore a property.
        if ((property ?? list ?? field.Attribute("StateFieldAttribute")) is not { } attribute) return null;

        var kind = property is not null ? StateMemberKind.Property : list is not null ? StateMemberKind.List : StateMemberKind.Field;
        var member = new StateMemberModel(field, kind)
        {
            Owned = attribute.Option("Owned", false),
            Marked = state.Marker is { } marker && field.GetAttributes().Any(other => other.AttributeClass?.ToDisplayString() == marker),
            Linked = field.Attribute("StateLinkAttribute") is { } link ? FindLinkHandler(link.MethodName(), field, state) : null,
            Bounds = number is null ? null : ReadBounds(number, field),
            List = list is null ? null : ListOptions.Read(list, field, state),
        };
        if (field.IsReadOnly) state.Report(field, Rules.ReadOnlyField, field.Name);
        // Without usable list options there is nothing to generate, so the field drops out here,
        // unlike a read-only one, which is reported and kept.
        if (list is not null && member.List is null) return null;
        if (member.FindTakenName(state.Type) is { } taken) state.Report(field, Rules.NameTaken, field.Name, taken, state.Type.Name);

        // A list's validator judges the mutation, a value's validator the new value.
        var changed = member.List?.Mutation ?? field.Type;
        if (attribute.MethodName() is { } hook) member.Hook = Hook.Find(hook, field, member.List, state);
        if (attribute.Option<string?>("Validator", null) is { } validator) member.Validator = FindValidator(validator, field, changed, state);
        return member;
    }

    /// <summary>The tables of a class hold its members by their names, and so none can be called like a table.</summary>
    string? FindTakenName(INamedTypeSymbol type)
    {
        // Each announced member has an entry in Members, but just those that are no lists have one
        // in StateAccess, next to Table, All and Marked. So a list may be named Table where a
        // property may not.
        if (Name is "Members" or "StateAccess" || List is null && Name is "Table" or "All" or "Marked") return Name;
        var property = List?.PropertyName ?? Name;
        // The Field kind gets no property and can't clash with one. A property may not share the
        // name of its class either, which C# forbids.
        return Kind != StateMemberKind.Field && (property is "Members" or "StateAccess" || property == type.Name || type.GetMembers(property).Length > 0) ? property : null;
    }

    static string? FindValidator(string name, IFieldSymbol field, ITypeSymbol candidate, StateClass state)
    {
        var methods = state.MethodsNamed(name, field);
        // MethodsNamed has already reported the missing method, so a second message about its
        // parameters would mislead.
        if (methods.Length == 0) return null;
        if (methods.FirstOrDefault(method => method.Parameters.Length == 1 && state.Accepts(method.Parameters[0], candidate)) is { } found)
            return found.Call("o.");
        state.Report(field, Rules.ValidatorShape, name, field.Name, candidate.Short());
        return null;
    }

    static string? FindLinkHandler(string? name, IFieldSymbol field, StateClass state)
    {
        if (name is null)
        {
            if (state.CanPublish) return "o.PublishStateChange(source, in change)";
            state.Report(field, Rules.LinkWithoutListeners, field.Name, state.Type.Name);
            return null;
        }
        var methods = state.MethodsNamed(name, field);
        if (methods.Length == 0) return null;
        // A handler without parameters is preferred to one with two. The other call leaves out
        // "in", which suits a parameter taken by value as well as an "in" one.
        if (methods.FirstOrDefault(method => method.Parameters.Length == 0) is { } bare) return bare.Call("o.") + "()";
        if (methods.FirstOrDefault(IsHandler) is { } handler) return handler.Call("o.") + "(source, change)";
        state.Report(field, Rules.LinkHandlerShape, name, field.Name);
        return null;

        static bool IsHandler(IMethodSymbol method) =>
            method.Parameters.Length == 2 && method.Parameters[0].Type.IsHalvane("IStateChangeSource") && method.Parameters[1].Type.IsHalvane("StateChange");
    }

    /// <summary>
    /// Clamp01 overrides Min and Max. With one bound given, the other becomes the end of the type's
    /// range; with neither, the result is null and no clamping is written. For an optional number
    /// the literals are of the type inside, so int? gives int.
    /// </summary>
    static (string, string)? ReadBounds(AttributeData number, IFieldSymbol field)
    {
        var unit = number.Option("Clamp01", false);
        var min = unit ? 0 : number.Option("Min", double.NegativeInfinity);
        var max = unit ? 1 : number.Option("Max", double.PositiveInfinity);
        var type = (field.Type.IsOptional() ? ((INamedTypeSymbol)field.Type).TypeArguments[0] : field.Type).Full();
        return double.IsInfinity(min) && double.IsInfinity(max) ? null : (Literal(min, type), Literal(max, type));
    }

    static string Literal(double bound, string type)
    {
        // The invariant culture keeps the decimal point whatever the machine's settings, so 0.5
        // for a float is "(float)0.5". Integer types have no infinity, so an open end becomes
        // MinValue or MaxValue.
        if (!double.IsInfinity(bound)) return $"({type}){bound.ToString("R", CultureInfo.InvariantCulture)}";
        var end = bound > 0 ? "Positive" : "Negative";
        return type is "float" or "double" ? $"{type}.{end}Infinity" : $"{type}.{(bound > 0 ? "Max" : "Min")}Value";
    }
}
