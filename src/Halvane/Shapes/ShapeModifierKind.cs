namespace Halvane;

/// <summary>
/// Ways to deform a shape, and what the two vectors of their <see cref="ShapeModifierParams"/> hold. The numbers go to the shaders.
/// </summary>
public enum ShapeModifierKind
{
    /// <summary>Amplitude, frequency, offset; jaggedness from 0 to 1.</summary>
    Noise,
    /// <summary>Acts on the distance, and moves no point.</summary>
    Offset,
    /// <summary>Style from 0 to 14, bend, horizontal and vertical distortion; 1 to stand upright.</summary>
    Warp,
    /// <summary>The angle at the centre, in radians.</summary>
    Twist,
    /// <summary>An exponent; 1 leaves the shape as it is.</summary>
    PuckerBloat,
    /// <summary>Amplitude, the number of ridges, 1 for smooth ones, phase in ridges.</summary>
    ZigZag,
    /// <summary>How far each corner of the box moves, in half sizes, counterclockwise from the bottom left.</summary>
    FreeDistort,
    /// <summary>Horizontal and vertical shear.</summary>
    Skew,
    /// <summary>0 for a row, 1 for a grid or 2 for a ring, the number of copies or columns, that of rows; the step.</summary>
    Repeat,
}
