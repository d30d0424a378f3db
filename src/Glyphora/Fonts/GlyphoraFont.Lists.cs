/*
 * Keeps the two lists as arrays; setting one stores a copy and rebuilds the runtime, unless the
 * new list holds equal items in the same order.
 */
using Zarnock.Engine;

namespace Halvane;

[Unfinished("the lists are no state members yet")]
public partial class GlyphoraFont
{
    GlyphOverride[] glyphOverrides = [];
    AxisDefault[] axisDefaults = [];

    public IReadOnlyList<GlyphOverride> GlyphOverrides { get => glyphOverrides; set => SetList(ref glyphOverrides, value); }
    public IReadOnlyList<AxisDefault> AxisDefaults { get => axisDefaults; set => SetList(ref axisDefaults, value); }

    void SetList<T>(ref T[] list, IReadOnlyList<T> value)
    {
        if (list.AsSpan().SequenceEqual([.. value])) return;
        list = [.. value];
        RebuildRuntime(default);
    }
}
