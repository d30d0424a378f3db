using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Halvane.Generator;

/// <summary>The method that a class wants called after a change, and how its parameter list wants it called.</summary>
sealed class Hook(IMethodSymbol method, bool takesMember, bool takesChange, bool byReference)
{
    /// <summary>A call that asks for nothing about the change can be repeated without one.</summary>
    public bool CanInvalidate => !takesChange;

    /// <summary>The call for a value. <paramref name="owner"/> is empty inside the object itself, else its name and a dot.</summary>
    public string Call(string owner, string member, string field) =>
        Call(owner, member, takesChange ? ["previous", (byReference ? "ref " : "") + owner + field] : []);

    public string CallForList(string owner, string member) => Call(owner, member, takesChange ? ["in mutation"] : []);

    string Call(string owner, string member, string[] change)
    {
        IEnumerable<string> arguments = takesMember ? [member, .. change] : change;
        return $"{method.Call(owner)}({string.Join(", ", arguments)})";
    }

    public static Hook? Find(string name, IFieldSymbol field, ListOptions? list, StateClass state)
    {
        var methods = state.MethodsNamed(name, field);
        if (methods.Length == 0) return null;
        foreach (var method in methods)
            if (Match(method, field, list, state) is { } hook) return hook;

        if (list is null) state.Report(field, Rules.HookShape, name, field.Name, field.Type.Short());
        else state.Report(field, Rules.ListHookShape, name, field.Name, list.Mutation.Short());
        return null;
    }

    static Hook? Match(IMethodSymbol method, IFieldSymbol field, ListOptions? list, StateClass state)
    {
        var parameters = method.Parameters.TakeWhile(parameter => !parameter.IsOptional).ToArray();
        var takesMember = parameters.Length > 0 && parameters[0].Type.IsHalvane("StateMember");
        var change = parameters.Skip(takesMember ? 1 : 0).ToArray();
        if (change.Length == 0) return new(method, takesMember, false, false);
        if (list is not null)
            return change.Length == 1 && change[0].RefKind == RefKind.In && state.Accepts(change[0], list.Mutation) ? new(method, takesMember, true, false) : null;
        return change.Length == 2 && change[0].RefKind is RefKind.None or RefKind.In && change.All(value => state.Accepts(value, field.Type))
            ? new(method, takesMember, true, change[1].RefKind == RefKind.Ref)
            : null;
    }
}
