namespace Zarnock.Engine.Composition;

/// <summary>
/// A value given by hand to an object that the container makes. It goes to what asks for its declared type, so that null finds its place.
/// </summary>
public readonly record struct Argument(Type Type, object? Value)
{
    public static Argument Of<T>(T value) => new(typeof(T), value);

    internal static Argument From(object? value) => value switch
    {
        Argument argument => argument,
        null => throw new ArgumentNullException(nameof(value), "Give a null with its type: Argument.Of<T>(null)."),
        _ => new(value.GetType(), value),
    };
}
