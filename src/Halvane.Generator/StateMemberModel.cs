using System;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Halvane.Generator;

enum StateMemberKind { Property, Field, Passive }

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
    public Hook? Hook { get; private set; }
    public string? Validator { get; private set; }
    public bool Owned { get; private set; }

    /// <summary>The bounds of a number as literals of its type; null without bounds.</summary>
    public (string Min, string Max)? Bounds { get; private set; }

    public static StateMemberModel? Read(IFieldSymbol field, StateClass state)
    {
        if (field.Has("StatePassiveAttribute")) return new(field, StateMemberKind.Passive);

        var number = field.Attribute("NumberStatePropertyAttribute");
        var property = number ?? field.Attribute("StatePropertyAttribute");
        if ((property ?? field.Attribute("StateFieldAttribute")) is not { } attribute) return null;

        return new(field, property is null ? StateMemberKind.Field : StateMemberKind.Property)
        {
            Hook = attribute.MethodName() is { } name ? Hook.Find(name, field, state) : null,
            Validator = attribute.Option<string?>("Validator", null) is { } validator ? FindValidator(validator, field, state) : null,
            Owned = attribute.Option("Owned", false),
            Bounds = number is null ? null : ReadBounds(number, field),
        };
    }

    static string? FindValidator(string name, IFieldSymbol field, StateClass state)
    {
        var methods = state.MethodsNamed(name).ToArray();
        if (methods.Length == 0)
            state.Report(field, Rules.MethodMissing, field.Name, name, state.Type.Name);
        else if (!methods.Any(method => method.Parameters.Length == 1 && state.Accepts(method.Parameters[0], field.Type)))
            state.Report(field, Rules.ValidatorShape, name, field.Name, field.Type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat));
        else
            return (methods[0].IsStatic ? "" : "o.") + name;
        return null;
    }

    static (string, string)? ReadBounds(AttributeData number, IFieldSymbol field)
    {
        var unit = number.Option("Clamp01", false);
        var min = unit ? 0 : number.Option("Min", double.NegativeInfinity);
        var max = unit ? 1 : number.Option("Max", double.PositiveInfinity);
        var type = field.Type.Full();
        return double.IsInfinity(min) && double.IsInfinity(max) ? null : (Literal(min, type), Literal(max, type));
    }

    static string Literal(double bound, string type) =>
        double.IsInfinity(bound)
            ? type + (type is "float" or "double" ? bound > 0 ? ".PositiveInfinity" : ".NegativeInfinity" : bound > 0 ? ".MaxValue" : ".MinValue")
            : $"({type}){bound.ToString("R", System.Globalization.CultureInfo.InvariantCulture)}";
}
