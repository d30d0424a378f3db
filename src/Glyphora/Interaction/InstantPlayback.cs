using Zarnock.Engine;

namespace Halvane;

/// <summary>At once, without anything in between.</summary>
[Unfinished("plays nothing yet")]
public sealed partial class InstantPlayback : RangeStatePlayback;
