/*
 * Keeps the ranges and defaults of a font's axes in a form of its own, and turns them back into
 * HarfBuzz records on request. Null means that nothing is known yet, an empty array that the font
 * is known to have no axes, and callers rely on the difference. ReadVariableAxes gets the records
 * from the font file itself and stores nothing.
 */
namespace Halvane;

public partial class GlyphoraFont
{
    // What is known of a variable font's axes without opening it.
    VariableAxisMetadata[]? variableAxes;

    internal HB.hb_ot_var_axis_info_t[]? VariableAxes => Runtime?.VariableAxes;
    internal bool HasVariableAxisMetadata => variableAxes is not null;

    internal bool TryCaptureVariableAxisMetadata(out HB.hb_ot_var_axis_info_t[]? axes, out float[]? defaults)
    {
        (axes, defaults) = (null, null);
        if (variableAxes is null) return false;
        // Known to have no axes: a success, with both results left null.
        if (variableAxes.Length == 0) return true;
        axes =
        [
            .. variableAxes.Select((axis, i) => new HB.hb_ot_var_axis_info_t
            {
                axisIndex = (uint)i, tag = (uint)axis.tag, minValue = axis.minValue, defaultValue = axis.defaultValue, maxValue = axis.maxValue,
            }),
        ];
        defaults = FontAxes.BuildDefaultValues(axes, axisDefaults, out _);
        return true;
    }

    /// <summary>True when they are others than before.</summary>
    internal bool SetVariableAxisMetadata(HB.hb_ot_var_axis_info_t[]? axes)
    {
        VariableAxisMetadata[] metadata =
        [
            .. (axes ?? []).Select(axis => new VariableAxisMetadata
            {
                tag = (int)axis.tag, minValue = axis.minValue, defaultValue = axis.defaultValue, maxValue = axis.maxValue,
            }),
        ];
        // Going from unknown to no axes counts as a change as well, since null is not the empty
        // array.
        if (variableAxes is not null && variableAxes.AsSpan().SequenceEqual(metadata)) return false;
        variableAxes = metadata;
        return true;
    }

    internal void InvalidateVariableAxisMetadata() => variableAxes = null;

    internal static HB.hb_ot_var_axis_info_t[]? ReadVariableAxes(FontSource? source, int faceIndex)
    {
        if (source is null) return null;
        // A negative face index reads face 0.
        using var entry = new Shaper.FontCacheEntry(source.Open(), Math.Max(0, faceIndex));
        return entry.GetAxisInfos();
    }
}
