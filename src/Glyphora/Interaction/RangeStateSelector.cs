using Zarnock.Engine;

namespace Halvane;

/// <summary>Tells from a range's signals whether a rule is in effect.</summary>
[Unfinished("selects nothing yet")]
public abstract partial class RangeStateSelector : RangeConfigurationObject;
