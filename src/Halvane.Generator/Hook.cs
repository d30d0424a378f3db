using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Halvane.Generator;

/// <summary>The method that a class wants called after a change, and how its parameter list wants it called.</summary>
sealed class Hook(IMethodSymbol method, bool takesMember, bool takesValues, bool byReference)
{
    /// <summary>Without the previous value the call needs no change: it can be repeated at any time.</summary>
    public bool CanInvalidate => !takesValues;

    /// <summary>The call. <paramref name="owner"/> is empty inside the object itself, else its name and a dot.</summary>
    public string Call(string owner, string member, string previous, string field)
    {
        var arguments = new List<string>();
        if (takesMember) arguments.Add(member);
        if (takesValues)
        {
            arguments.Add(previous);
            arguments.Add((byReference ? "ref " : "") + owner + field);
        }
        return $"{(method.IsStatic ? "" : owner)}{method.Name}({string.Join(", ", arguments)})";
    }

    public static Hook? Find(string name, IFieldSymbol field, StateClass state)
    {
        var methods = state.MethodsNamed(name).ToArray();
        foreach (var method in methods)
            if (Match(method, field, state) is { } hook) return hook;

        if (methods.Length == 0)
            state.Report(field, Rules.MethodMissing, field.Name, name, state.Type.Name);
        else
            state.Report(field, Rules.HookShape, name, field.Name, field.Type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat));
        return null;
    }

    static Hook? Match(IMethodSymbol method, IFieldSymbol field, StateClass state)
    {
        var parameters = method.Parameters.TakeWhile(parameter => !parameter.IsOptional).ToArray();
        var takesMember = parameters.Length > 0 && parameters[0].Type.IsHalvane("StateMember");
        var values = parameters.Skip(takesMember ? 1 : 0).ToArray();
        if (values.Length == 0) return new(method, takesMember, false, false);
        if (values.Length != 2 || values[0].RefKind is not (RefKind.None or RefKind.In)) return null;
        return values.All(value => state.Accepts(value, field.Type)) ? new(method, takesMember, true, values[1].RefKind == RefKind.Ref) : null;
    }
}
