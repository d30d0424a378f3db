namespace Halvane;

/// <summary>The parts of a mesh that change apart from each other.</summary>
[Flags]
enum BatchChannels : byte
{
    None = 0,
    Positions = 1,
    Colors = 2,
    Uv0 = 4,

    /// <summary>The other texture coordinates and the tangents.</summary>
    Extras = 8,

    /// <summary>Those of a hidden source draw nothing.</summary>
    Indices = 16,
    All = Positions | Colors | Uv0 | Extras | Indices,
}
