using Zarnock.Engine;

namespace Halvane;

/// <summary>Decides how a rule comes into effect and out of it.</summary>
[Unfinished("plays nothing yet")]
public abstract partial class RangeStatePlayback : RangeConfigurationObject;
