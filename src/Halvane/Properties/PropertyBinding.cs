namespace Halvane;

/// <summary>A property of one object, to be read, written and animated through boxes.</summary>
public abstract class PropertyBinding
{
    public abstract Type ValueType { get; }

    /// <summary>A new box with the present value.</summary>
    public abstract PropertyValue? Capture();

    public abstract void Write(PropertyValue? value);

    /// <summary>Begins to animate from the present value, to which <see cref="PropertyState.Restore"/> leads back.</summary>
    public abstract PropertyState CreateState();

    /// <summary>Begins from a given value, whatever the property holds.</summary>
    public abstract PropertyState CreateState(PropertyValue? start);
}
