namespace Halvane;

/// <summary>Triangles of a text's mesh that follow each other, of one layer and blend.</summary>
struct SdfRun
{
    public int sequence;

    /// <summary>The first index in the triangle list.</summary>
    public int triStart;

    /// <summary>The vertices used: from the first to one past the last.</summary>
    public int vertMin, vertMax;
    public LayerBlend blend;
}
