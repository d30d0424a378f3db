/*
 * Brings constructor parameters and marked members into one form that Container.ResolveNeed can
 * look up. Type and Id select the binding, IsOptional and Default settle what happens when none is
 * found, and Where only words the error.
 */
using System.Reflection;

namespace Zarnock.Engine.Composition;

/// <summary>One thing that a class wants from the container.</summary>
sealed record Need(Type Type, object? Id, bool IsOptional, object? Default, string Where)
{
    public static Need Of(ParameterInfo parameter)
    {
        var inject = parameter.GetCustomAttribute<InjectAttribute>();
        return new(parameter.ParameterType, inject?.Id, parameter.HasDefaultValue || inject is { Optional: true }, DefaultOf(parameter),
            $"parameter {parameter.Name}");
    }

    public static Need Of(InjectedMember member) => new(member.Type, member.Id, member.IsOptional, null, $"member {member.Name}");

    /// <summary>How a message names it.</summary>
    public override string ToString() => Id is null ? Names.Of(Type) : $"{Names.Of(Type)} with id \"{Id}\"";

    static object? DefaultOf(ParameterInfo parameter)
    {
        // A struct parameter declared "= default" reports null here, so it falls through and gets
        // a zeroed instance instead.
        if (parameter.HasDefaultValue && parameter.DefaultValue is { } value) return value;
        return parameter.ParameterType.IsValueType ? Activator.CreateInstance(parameter.ParameterType) : null;
    }
}
