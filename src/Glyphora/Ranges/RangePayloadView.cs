/*
 * Wraps a payload of unknown type and hands it out only as a type it really has; Get relies on
 * TryGet and throws where that fails.
 */
using System.Diagnostics.CodeAnalysis;

namespace Halvane;

/// <summary>What a source attached to a range.</summary>
public readonly struct RangePayloadView(object? value)
{
    public object? Value => value;
    public bool HasValue => value is not null;
    public Type? Type => value?.GetType();

    public bool TryGet<T>([MaybeNullWhen(false)] out T result)
    {
        // Null is no T, even a nullable one, so an absent payload gives false.
        var found = value is T;
        result = found ? (T)value! : default;
        return found;
    }

    public T Get<T>()
    {
        if (TryGet<T>(out var result)) return result;
        throw new InvalidCastException(
            HasValue ? $"Range payload is {Type!.FullName}; requested {typeof(T).FullName}." : $"The range has no payload; requested {typeof(T).FullName}.");
    }
}
