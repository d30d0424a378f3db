namespace Halvane;

/// <summary>Tells from a range's signals whether a rule is in effect.</summary>
public abstract partial class RangeStateSelector : RangeConfigurationObject
{
    public abstract bool Matches(in RangeSignalReader signals);
}
