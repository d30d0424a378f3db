using Zarnock.Engine;

namespace Halvane;

/// <summary>Asks for the width that lines may have in a box.</summary>
public struct LayoutWidthContext
{
    public Rect box;
    public float width;
}
