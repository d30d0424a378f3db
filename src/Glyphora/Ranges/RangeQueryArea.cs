namespace Halvane;

/// <summary>How ranges must lie to an area.</summary>
public enum RangeQueryArea : byte
{
    All,

    /// <summary>Something of the range lies inside. An empty range has nothing that could.</summary>
    Intersecting,

    /// <summary>The whole range lies inside.</summary>
    Within,
}
