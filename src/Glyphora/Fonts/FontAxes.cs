/*
 * Reads a font's variable axes on first request and derives from them the default values, the
 * shaper's variations and the rasteriser's coordinates. Getters test a volatile flag or array,
 * then take the one gate and test again. Infos feeds EnsureDefaults, which fills both
 * defaultValues and hbVariations, and FtCoords is converted from those values. The cached arrays
 * are handed out uncopied, so a caller that wrote to one would change it for all. The static
 * methods keep no state and work only on what they are given.
 */
namespace Halvane;

/// <summary>The axes of a variable font, and where it stands on them by itself. Read from its file when somebody asks, on any thread.</summary>
sealed class FontAxes(GlyphoraFont.Core font, IReadOnlyList<GlyphoraFont.AxisDefault>? defaults)
{
    readonly Lock gate = new();
    HB.hb_ot_var_axis_info_t[]? infos;
    float[]? defaultValues;
    HB.hb_variation_t[]? hbVariations;
    volatile int[]? ftCoords;
    volatile bool hasInfos, hasDefaults;

    /// <summary>Null for a font that has none.</summary>
    public HB.hb_ot_var_axis_info_t[]? Infos
    {
        get
        {
            if (hasInfos) return infos;
            lock (gate)
            {
                if (hasInfos) return infos;
                infos = Shaper.GetVariableAxisInfos(font);
                hasInfos = true;
                return infos;
            }
        }
    }

    /// <summary>One value for each axis.</summary>
    public float[]? DefaultValues
    {
        get
        {
            EnsureDefaults();
            return defaultValues;
        }
    }

    /// <summary>What the shaper must be told; null when every axis stands where the file has it.</summary>
    public HB.hb_variation_t[]? HbVariations
    {
        get
        {
            EnsureDefaults();
            return hbVariations;
        }
    }

    /// <summary>The same for the rasteriser, in 16.16 fixed point.</summary>
    public int[]? FtCoords
    {
        get
        {
            if (ftCoords is { } known) return known;
            lock (gate)
            {
                // The gate is already held here and EnsureDefaults takes it again, which works
                // because a Lock may be re-entered by the thread that owns it. Without axes the
                // result stays null, and later calls come through the gate again.
                EnsureDefaults();
                if (ftCoords is null && defaultValues is { } values) ftCoords = Array.ConvertAll(values, FontVariation.ToFixed);
                return ftCoords;
            }
        }
    }

    void EnsureDefaults()
    {
        if (hasDefaults) return;
        lock (gate)
        {
            if (hasDefaults) return;
            if (Infos is { } axes)
            {
                var values = BuildDefaultValues(axes, defaults, out var differenceCount)!;
                // Only axes moved off their default are listed, so this array can be shorter than
                // the axes and is no match for them by index. FtCoords holds a value for each
                // axis, moved or not.
                if (differenceCount > 0)
                    hbVariations =
                    [
                        .. axes.Index().Where(axis => DiffersFromDefault(values[axis.Index], axis.Item))
                            .Select(axis => new HB.hb_variation_t(axis.Item.tag, values[axis.Index])),
                    ];
                defaultValues = values;
            }
            // Set last, because readers that see this flag skip the gate and take both arrays as
            // they are. If reading the axes throws, it stays false and the next caller tries
            // again.
            hasDefaults = true;
        }
    }

    /// <summary>
    /// Compares in 16.16 steps, so a difference too small for the rasteriser's format doesn't count
    /// as one.
    /// </summary>
    static bool DiffersFromDefault(float value, in HB.hb_ot_var_axis_info_t axis) =>
        FontVariation.ToFixed(value) != FontVariation.ToFixed(axis.defaultValue);

    public static float[]? BuildDefaultValues(
        HB.hb_ot_var_axis_info_t[]? axes, IReadOnlyList<GlyphoraFont.AxisDefault>? overrides, out int differenceCount)
    {
        differenceCount = 0;
        if (axes is null) return null;
        var values = new float[axes.Length];
        for (var i = 0; i < axes.Length; i++)
        {
            ref readonly var axis = ref axes[i];
            var value = axis.defaultValue;
            // A NaN or infinite override is ignored and the axis keeps its default. Others are
            // clamped: on an axis from 100 to 900, a chosen 1000 becomes 900.
            if (TryGetAxisDefault(overrides, axis.tag, out var chosen) && float.IsFinite(chosen))
                value = Math.Clamp(chosen, axis.minValue, axis.maxValue);
            // The round trip through fixed point snaps the value, so the shaper's floats and the
            // rasteriser's integers name the same position.
            values[i] = FontVariation.FromFixed(FontVariation.ToFixed(value));
            if (DiffersFromDefault(values[i], axis)) differenceCount++;
        }
        return values;
    }

    /// <summary>
    /// When a tag is listed twice, the first entry wins.
    /// </summary>
    static bool TryGetAxisDefault(IReadOnlyList<GlyphoraFont.AxisDefault>? overrides, uint tag, out float value)
    {
        for (var i = 0; i < (overrides?.Count ?? 0); i++)
            if ((uint)overrides![i].tag == tag)
            {
                value = overrides[i].value;
                return true;
            }
        value = 0;
        return false;
    }

    /// <summary>The weight and slant of a face with its axes at these values.</summary>
    public static void ResolveStyle(
        in FaceInfo faceInfo, HB.hb_ot_var_axis_info_t[]? axes, float[]? values, out int weight, out bool slanted)
    {
        // A weight class below 1 counts as missing and becomes 400; one above 1000 becomes 1000.
        weight = faceInfo.weightClass < 1 ? 400 : Math.Min(faceInfo.weightClass, 1000);
        slanted = faceInfo.isItalic;
        if (axes is null || values is null) return;

        var (axisSlant, hasSlantAxis) = (false, false);
        for (var i = 0; i < Math.Min(axes.Length, values.Length); i++)
        {
            if (!float.IsFinite(values[i])) continue;
            var axis = Array.IndexOf(FontVariation.axisTags, axes[i].tag);
            if (axis == 0) weight = (int)Math.Clamp(MathF.Round(values[i]), 1, 1000);
            else if (axis == 2) (axisSlant, hasSlantAxis) = (axisSlant || values[i] >= 0.5f, true);
            else if (axis == 3) (axisSlant, hasSlantAxis) = (axisSlant || MathF.Abs(values[i]) > 0.01f, true);
        }
        // A slant axis overrules the face's italic flag: an italic face whose slant axis stands at
        // 0 counts as upright. With both kinds of axis, either one past its threshold is enough.
        if (hasSlantAxis) slanted = axisSlant;
    }
}
