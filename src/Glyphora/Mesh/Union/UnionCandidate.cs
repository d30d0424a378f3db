using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>A glyph's quad that may be united with others. Places on its field count in glyph heights.</summary>
struct UnionCandidate
{
    public int baseIdx;
    public int sequence;

    /// <summary>How many neighbours it is linked with.</summary>
    public int links;

    /// <summary>Where its record begins; -1 for none.</summary>
    public int record;

    /// <summary>The row that tells where the glyph lies in the atlas.</summary>
    public float handle;
    public float emScale;

    // From the field into the mesh, and back for differences of places.
    public Vector2 origin, axisU, axisV;
    public Vector4 inverse;

    /// <summary>Where the quad shows the glyph's field, and the box around that in the mesh.</summary>
    public FieldBox fieldBox, bounds;

    /// <summary>Where an inner shadow looks at the field a second time.</summary>
    public Vector2 tap;
    public Color32 color;
    public bool dropped;

    /// <summary>One colour all over, or one flat paint.</summary>
    public bool uniformPaint;

    /// <summary>A difference of places in the mesh, on the field.</summary>
    public readonly Vector2 UvOf(Vector2 d) => new(inverse.X * d.X + inverse.Y * d.Y, inverse.Z * d.X + inverse.W * d.Y);
}
