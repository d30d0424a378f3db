using System.Collections.Concurrent;

namespace Halvane;

/// <summary>
/// Turns glyphs of one font into what distance fields are drawn from: curves in closed contours that don't overlap, with colours for sharp
/// corners. Several threads do so at once, each with a face of its own.
/// </summary>
sealed unsafe partial class GlyphCurveCache : IDisposable
{
    readonly FontSource? fontSource;
    readonly int faceIndex;
    readonly IGlyphOutlineSource? outlineSource;
    readonly int[]? axisTags;
    readonly ConcurrentBag<nint> availableFaces = [];
    /// <summary>Closed with the cache; the first face is only lent to it.</summary>
    readonly List<FreeTypeFace> createdFaces = [];
    readonly object poolLock = new();
    readonly int maxPoolSize = Environment.ProcessorCount;
    int activeRents;
    bool disposed;
    int pixelStrike = -1;
    float pixelUnitsPerPixel;

    public GlyphCurveCache(nint primaryFace, FontSource fontSource, int faceIndex)
    {
        (this.fontSource, this.faceIndex) = (fontSource, faceIndex);
        availableFaces.Add(primaryFace);
    }

    public GlyphCurveCache(IGlyphOutlineSource outlineSource, int[]? axisTags)
    {
        ArgumentNullException.ThrowIfNull(outlineSource);
        (this.outlineSource, this.axisTags) = (outlineSource, axisTags);
    }

    /// <summary>For a pixel font: glyphs without an outline are traced from this bitmap strike.</summary>
    public void ConfigurePixelStrike(int strikeIndex, float unitsPerPixel) => (pixelStrike, pixelUnitsPerPixel) = (strikeIndex, unitsPerPixel);

    /// <summary>A face for this thread, at the given position on its axes, until <see cref="ReturnFace"/>.</summary>
    public nint RentFace(int[]? coordinates)
    {
        lock (poolLock)
        {
            ObjectDisposedException.ThrowIf(disposed, this);
            activeRents++;
        }
        try
        {
            if (outlineSource is not null) return outlineSource.RentFace(axisTags, coordinates);
            var face = TakeFace();
            SetVariationCoordinates(face, coordinates);
            return face;
        }
        catch
        {
            CompleteRent();
            throw;
        }
    }

    nint TakeFace()
    {
        if (availableFaces.TryTake(out var face)) return face;
        lock (poolLock)
        {
            if (availableFaces.TryTake(out face)) return face;
            if (createdFaces.Count < maxPoolSize - 1 && FreeTypeFace.TryCreate(fontSource, faceIndex) is { } created)
            {
                createdFaces.Add(created);
                return created.Pointer;
            }
        }
        var spin = new SpinWait();
        while (!availableFaces.TryTake(out face)) spin.SpinOnce();
        return face;
    }

    public void ReturnFace(nint face)
    {
        try
        {
            if (outlineSource is not null) outlineSource.ReturnFace(face);
            else if (face != 0) availableFaces.Add(face);
        }
        finally
        {
            CompleteRent();
        }
    }

    void CompleteRent()
    {
        lock (poolLock)
            if (--activeRents == 0 && disposed) Monitor.PulseAll(poolLock);
    }

    static void SetVariationCoordinates(nint face, int[]? coordinates)
    {
        if (coordinates is not { Length: > 0 }) return;
        fixed (int* first = coordinates) FT.SetVarDesignCoordinates(face, first, coordinates.Length);
    }

    /// <summary>Waits for faces that are still in use.</summary>
    public void Dispose()
    {
        lock (poolLock)
        {
            if (disposed) return;
            disposed = true;
            while (activeRents != 0) Monitor.Wait(poolLock);
            foreach (var face in createdFaces) face.Dispose();
            createdFaces.Clear();
        }
        availableFaces.Clear();
    }
}
