namespace Halvane;

/// <summary>Turns requested axis positions into the coordinates of one variable font.</summary>
static class FontVariation
{
    public const int AxisCount = 5;

    /// <summary>In the order of <see cref="AxisMask"/>'s bits and of <see cref="VariationConfig"/>.</summary>
    public static readonly uint[] axisTags =
    [
        HB.MakeTag('w', 'g', 'h', 't'), HB.MakeTag('w', 'd', 't', 'h'), HB.MakeTag('i', 't', 'a', 'l'),
        HB.MakeTag('s', 'l', 'n', 't'), HB.MakeTag('o', 'p', 's', 'z'),
    ];

    /// <summary>Fills one value for each axis of the font: its default, or where the request puts it within the axis's range.</summary>
    public static void ResolveAxes(in VariationConfig config, HB.hb_ot_var_axis_info_t[] fontAxes, float[]? axisDefaults, float[] resolved)
    {
        for (var i = 0; i < fontAxes.Length; i++) resolved[i] = DefaultOf(i);
        for (var j = 0; j < AxisCount; j++)
        {
            if (((int)config.mask >> j & 1) == 0) continue;
            var i = Array.FindIndex(fontAxes, axis => axis.tag == axisTags[j]);
            if (i < 0) continue;
            var start = DefaultOf(i);
            var requested = config[j];
            var value = requested.mode switch
            {
                AxisValueMode.Absolute => requested.value,
                AxisValueMode.Percent => start * requested.value / 100,
                AxisValueMode.Delta => start + requested.value,
                _ => start,
            };
            if (!float.IsFinite(value)) value = start;
            resolved[i] = Math.Max(fontAxes[i].minValue, Math.Min(fontAxes[i].maxValue, value));
        }
        for (var i = 0; i < fontAxes.Length; i++) resolved[i] = FromFixed(ToFixed(resolved[i]));

        float DefaultOf(int i) => axisDefaults is null ? fontAxes[i].defaultValue : axisDefaults[i];
    }

    /// <summary>The same position for the rasteriser, every axis, and for the shaper, those off their default.</summary>
    public static void BuildInstanceArrays(
        float[] resolved, HB.hb_ot_var_axis_info_t[]? fontAxes, out HB.hb_variation_t[] hbVariations, out int[] ftCoords)
    {
        var axes = fontAxes ?? [];
        var coordinates = new int[axes.Length];
        for (var i = 0; i < axes.Length; i++) coordinates[i] = ToFixed(resolved[i]);
        ftCoords = coordinates;
        hbVariations =
        [
            .. axes.Index().Where(axis => coordinates[axis.Index] != ToFixed(axis.Item.defaultValue))
                .Select(axis => new HB.hb_variation_t(axis.Item.tag, FromFixed(coordinates[axis.Index]))),
        ];
    }

    /// <summary>16.16 fixed point, rounded away from zero and held within 32 bits; 0 for NaN.</summary>
    public static int ToFixed(float value) => (int)Math.Clamp(Math.Round((double)value * 65536, MidpointRounding.AwayFromZero), int.MinValue, int.MaxValue);

    public static float FromFixed(int value) => value / 65536f;
}
