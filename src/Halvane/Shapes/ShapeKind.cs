namespace Halvane;

/// <summary>The numbers go to the shaders. The last three have their data in the <see cref="ShapeVertexAtlas"/>.</summary>
public enum ShapeKind
{
    RoundedRect,
    Circle,
    Ellipse,
    Capsule,
    Triangle,
    Pentagon,
    Hexagon,
    Octagon,
    Star,
    Pie,
    Arc,
    Ring,
    CutDisk,
    Parallelogram,
    Trapezoid,
    Rhombus,
    Cross,
    Heart,
    [HideFromTypeSelector] Polygon,
    [HideFromTypeSelector] Polyline,
    [HideFromTypeSelector] Composite,
}
