namespace Halvane;

/// <summary>Takes values of one type out of boxes, puts them in, and blends them.</summary>
public sealed class PropertyValueAdapter<T> : IPropertyValueAdapter
{
    public PropertyValueAdapter(
        Func<PropertyValue?, T> read, Func<T, PropertyValue?> write, Func<T, T, float, T> lerp, IPropertyValueAdapter? underlying = null)
    {
        ArgumentNullException.ThrowIfNull(read);
        ArgumentNullException.ThrowIfNull(write);
        ArgumentNullException.ThrowIfNull(lerp);
        Read = read;
        Write = write;
        Lerp = lerp;
        Underlying = underlying;
    }

    public Type ValueType => typeof(T);
    public IPropertyValueAdapter? Underlying { get; }
    public PropertyValue? DefaultValue => Write(default!);

    /// <summary>Fails on a box of another type: nothing is converted.</summary>
    public Func<PropertyValue?, T> Read { get; }

    /// <summary>Makes a new box each time.</summary>
    public Func<T, PropertyValue?> Write { get; }

    /// <summary>The weight is not limited to 0 to 1.</summary>
    public Func<T, T, float, T> Lerp { get; }
}
