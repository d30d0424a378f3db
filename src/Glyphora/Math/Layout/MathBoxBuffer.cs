namespace Halvane;

struct MathAssemblyPart
{
    public int glyphId;

    /// <summary>From the left end of its assembly, or from the lower one.</summary>
    public float offset;
    public float width, height, depth;
}

/// <summary>
/// The boxes of a formula. The children of a container lie side by side before it: a box that is to become a child is copied to the end.
/// </summary>
struct MathBoxBuffer
{
    public PooledBuffer<MathBox> boxes;
    public PooledBuffer<MathAssemblyPart> assemblyParts;

    public readonly int Count => boxes.count;

    public readonly ref MathBox this[int index] => ref boxes[index];

    public void Rent(int boxCapacity, int assemblyCapacity = 16)
    {
        boxes.Rent(boxCapacity);
        assemblyParts.Rent(assemblyCapacity);
    }

    public void Return()
    {
        boxes.Return();
        assemblyParts.Return();
    }

    public int Add(MathBox box)
    {
        boxes.Add(box);
        return Count - 1;
    }

    public int AddAssemblyPart(MathAssemblyPart part)
    {
        assemblyParts.Add(part);
        return assemblyParts.count - 1;
    }

    /// <summary>None for a delimiter that is one glyph.</summary>
    public readonly ReadOnlySpan<MathAssemblyPart> PartsOf(in MathBox delimiter) =>
        delimiter.assemblyIndex < 0 ? [] : assemblyParts.Span.Slice(delimiter.assemblyIndex, delimiter.assemblyPartCount);
}
