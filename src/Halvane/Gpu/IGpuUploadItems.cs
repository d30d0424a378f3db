namespace Halvane;

/// <summary>Pieces of one texture that are uploaded together. Their regions must not overlap.</summary>
public interface IGpuUploadItems
{
    int Count { get; }

    /// <summary>Describes an item whose data begins at <paramref name="slotOffset"/>, and says how many bytes it takes there.</summary>
    /// <returns>How many regions were written.</returns>
    int GetRegions(int index, long slotOffset, Span<GpuUploadRegion> regions, out int bytes);

    /// <summary>Writes items one after the other, as their regions say. The memory holds exactly these; several threads may write into it.</summary>
    void Write(int start, int count, Memory<byte> slot);

    /// <summary>These items are on their way: their data can go.</summary>
    void Submitted(int start, int count);
}
