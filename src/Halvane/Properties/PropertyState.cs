namespace Halvane;

/// <summary>Moves a property between values. The caller says how far; the property is only written when its value changes.</summary>
public abstract class PropertyState
{
    /// <summary>Heads for another value from where the property is now. False when it is the present target.</summary>
    public abstract bool Retarget(PropertyValue? value);

    /// <summary>Heads back for the baseline.</summary>
    public abstract bool Release();

    /// <summary>Moves the property; the factor is not limited to 0 to 1.</summary>
    public abstract void Apply(float factor);

    /// <summary>Puts the property on its baseline at once.</summary>
    public abstract void Restore();

    /// <summary>At rest, takes a value that others have set as the new baseline.</summary>
    public abstract void Rebase();
}
