namespace Halvane;

partial class StateTable
{
    IPropertyReader[]? properties;

    /// <summary>
    /// The public properties of the class and of its bases up to the next one with a table, but for the state members and the lists. Written by
    /// the generator, which can name their types: a program that is compiled ahead of time has no code for types that nobody names.
    /// </summary>
    public Func<IPropertyReader[]>? PlainProperties { get; init; }

    /// <summary>Every public property of the class by name, those of its bases first. Made when it is first asked for.</summary>
    public IPropertyReader[] Properties
    {
        get
        {
            if (properties is { } known) return known;
            IPropertyReader[] made = [.. parent?.Properties ?? PropertyAccessors.None, .. ownAccessors, .. PlainProperties?.Invoke() ?? PropertyAccessors.None];
            // Two threads may ask at once, and must get the same.
            return Interlocked.CompareExchange(ref properties, made, null) ?? made;
        }
    }
}
