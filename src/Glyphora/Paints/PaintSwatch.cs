/*
 * Holds a named paint with its mapping; snapshots copy the paint through its own snapshot method,
 * and comparison is by value.
 */
namespace Halvane;

/// <summary>A paint that texts call by name.</summary>
public record struct PaintSwatch : IStateSnapshot<PaintSwatch>
{
    public string? name;
    public Paint paint;
    public PaintMapping mapping;

    public readonly PaintSwatch CaptureStateSnapshot() => this with { paint = paint.CaptureStateSnapshot() };
    public readonly bool StateEquals(in PaintSwatch snapshot) => Equals(snapshot);
}
