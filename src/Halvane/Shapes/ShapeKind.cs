namespace Halvane;

/// <summary>Shapes, and what their four parameters are. The numbers go to the shaders. Rows are those of the <see cref="ShapeVertexAtlas"/>.</summary>
public enum ShapeKind
{
    /// <summary>The radii of the corners, clockwise from the top left.</summary>
    RoundedRect,
    Circle,
    Ellipse,
    Capsule,
    /// <summary>Half its width and half its height for a size of 1, and how far its centre is below that of the box.</summary>
    Triangle,
    /// <summary>As for the triangle.</summary>
    Pentagon,
    /// <summary>Half its width and half its height for a size of 1.</summary>
    Hexagon,
    Octagon,
    /// <summary>The number of points, their sharpness from 2 to that number, half its width and half its height for a radius of 1.</summary>
    Star,
    /// <summary>Half its aperture, in radians.</summary>
    Pie,
    /// <summary>Half its aperture, in radians, and its thickness as a share of the radius.</summary>
    Arc,
    /// <summary>Its thickness as a share of the radius.</summary>
    Ring,
    /// <summary>The height of the cut, from 0 to 1; what is above stays.</summary>
    CutDisk,
    /// <summary>The shift of the top edge for a half height of 1.</summary>
    Parallelogram,
    /// <summary>How much narrower the top is for a height of 1; the bottom, when negative.</summary>
    Trapezoid,
    Rhombus,
    /// <summary>The thickness of the arms as a share of their span.</summary>
    Cross,
    /// <summary>As for the triangle, with its tip for the centre.</summary>
    Heart,
    /// <summary>The row of its vertices, and their number.</summary>
    [HideFromTypeSelector] Polygon,
    /// <summary>The row of its vertices, their number, half its width, and the row of its widths or -1.</summary>
    [HideFromTypeSelector] Polyline,
    /// <summary>The row of its parts, their number, and the half size that they were designed for.</summary>
    [HideFromTypeSelector] Composite,
}
