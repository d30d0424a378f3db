using System.Numerics;

namespace Halvane;

/// <summary>An entry at one place of a text, with the measures that it has there: see <see cref="InlineMedia"/>.</summary>
public readonly record struct ResolvedMedia<TEntry>(
    TEntry Entry, Vector2 Size, Vector2 BearingOffset, float Advance, float LineHeightAbove, float LineHeightBelow, Vector2 Pivot, float Rotation)
    where TEntry : InlineMedia
{
    /// <summary>Takes each measure from the tag, else from the override, else from the entry.</summary>
    internal static ResolvedMedia<TEntry> Read(ref ParameterReader reader, TEntry entry, InlineMediaOverride? row) => new(
        entry, Next(ref reader, row?.Size, entry.Size), Next(ref reader, row?.BearingOffset, entry.BearingOffset),
        Next(ref reader, row?.Advance, entry.Advance), Next(ref reader, row?.LineHeightAbove, entry.LineHeightAbove),
        Next(ref reader, row?.LineHeightBelow, entry.LineHeightBelow), Next(ref reader, row?.Pivot, entry.Pivot),
        Next(ref reader, row?.Rotation, entry.Rotation));

    static float Next(ref ParameterReader reader, float? over, float own)
    {
        reader.NextFloat(out var value, Overlaid(over, own));
        return value;
    }

    static Vector2 Next(ref ParameterReader reader, Vector2? over, Vector2 own)
    {
        reader.NextVector2(out var value, new(Overlaid(over?.X, own.X), Overlaid(over?.Y, own.Y)));
        return value;
    }

    static float Overlaid(float? over, float own) => over is { } value && !float.IsNaN(value) ? value : own;
}
