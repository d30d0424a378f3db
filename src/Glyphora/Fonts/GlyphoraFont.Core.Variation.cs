/*
 * Works out where a variable font stands on its axes and hands that out in the forms the shaper
 * and the rasteriser take. VariableAxes asks the shaper once; EnsureDefaultAxisState then merges
 * the file's defaults with the font's own choices into one value per axis, from which the
 * variations and the fixed-point coordinates come. The results are made on first use under one
 * lock and kept. ResolveDefaultStyle reads weight and slant from the same values.
 */
namespace Halvane;

public partial class GlyphoraFont
{
    // The axes of a variable font and where it stands on them by itself.
    partial class Core
    {
        /// <summary>
        /// Taken again by the thread that holds it: DefaultFtCoords calls EnsureDefaultAxisState,
        /// which reads VariableAxes. Lock allows such nesting.
        /// </summary>
        readonly Lock variationStateLock = new();
        HB.hb_ot_var_axis_info_t[]? cachedVariableAxes;
        /// <summary>
        /// Needed beside the array because null is a valid answer. It is set after the array, so a
        /// thread that sees true also sees the result.
        /// </summary>
        volatile bool variableAxesQueried;
        volatile int[]? cachedDefaultFtCoords;
        float[]? cachedDefaultAxisValues;
        HB.hb_variation_t[]? cachedDefaultHbVariations;
        volatile bool defaultAxisStateBuilt;

        /// <summary>Null for a font that has none.</summary>
        internal HB.hb_ot_var_axis_info_t[]? VariableAxes
        {
            get
            {
                if (variableAxesQueried) return cachedVariableAxes;
                lock (variationStateLock)
                {
                    if (variableAxesQueried) return cachedVariableAxes;
                    cachedVariableAxes = Shaper.GetVariableAxisInfos(this);
                    variableAxesQueried = true;
                    return cachedVariableAxes;
                }
            }
        }

        public bool IsVariable => VariableAxes is not null;

        /// <summary>One value for each axis.</summary>
        internal float[]? DefaultAxisValues
        {
            get
            {
                EnsureDefaultAxisState();
                return cachedDefaultAxisValues;
            }
        }

        /// <summary>What the shaper must be told; null when every axis stands where the file has it.</summary>
        internal HB.hb_variation_t[]? DefaultHbVariations
        {
            get
            {
                EnsureDefaultAxisState();
                return cachedDefaultHbVariations;
            }
        }

        /// <summary>The same for the rasteriser, in 16.16 fixed point.</summary>
        internal int[]? DefaultFtCoords
        {
            get
            {
                if (cachedDefaultFtCoords is { } coordinates) return coordinates;
                lock (variationStateLock)
                {
                    EnsureDefaultAxisState();
                    if (cachedDefaultFtCoords is null && cachedDefaultAxisValues is { } values)
                        cachedDefaultFtCoords = Array.ConvertAll(values, FontVariation.ToFixed);
                    return cachedDefaultFtCoords;
                }
            }
        }

        void EnsureDefaultAxisState()
        {
            if (defaultAxisStateBuilt) return;
            lock (variationStateLock)
            {
                if (defaultAxisStateBuilt) return;
                if (VariableAxes is { } axes)
                {
                    var values = BuildDefaultAxisValues(axes, axisDefaultsField, out var differenceCount)!;
                    if (differenceCount > 0)
                        cachedDefaultHbVariations =
                        [
                            .. axes.Index().Where(axis => DiffersFromDefault(values[axis.Index], axis.Item))
                                .Select(axis => new HB.hb_variation_t(axis.Item.tag, values[axis.Index])),
                        ];
                    cachedDefaultAxisValues = values;
                }
                // Set last, and also for a font without axes, so the work is not repeated and no
                // reader sees a half-built state.
                defaultAxisStateBuilt = true;
            }
        }

        /// <summary>
        /// Compared in 16.16 steps, so a difference too small for the rasteriser does not count as
        /// a change.
        /// </summary>
        static bool DiffersFromDefault(float value, in HB.hb_ot_var_axis_info_t axis) =>
            FontVariation.ToFixed(value) != FontVariation.ToFixed(axis.defaultValue);

        /// <summary>
        /// Gives one value per axis, in axis order. A chosen value is clamped to the axis: 950 on
        /// an axis from 100 to 900 becomes 900, which differs from a default of 400 and is counted.
        /// A choice that is not finite is passed over for the default.
        /// </summary>
        internal static float[]? BuildDefaultAxisValues(
            HB.hb_ot_var_axis_info_t[]? axes, IReadOnlyList<AxisDefault>? overrides, out int differenceCount)
        {
            differenceCount = 0;
            if (axes is null) return null;
            var values = new float[axes.Length];
            for (var i = 0; i < axes.Length; i++)
            {
                ref readonly var axis = ref axes[i];
                var value = axis.defaultValue;
                if (TryGetAxisDefault(overrides, axis.tag, out var chosen) && float.IsFinite(chosen))
                    value = Math.Clamp(chosen, axis.minValue, axis.maxValue);
                // The round trip through fixed point gives the shaper the same value as the
                // rasteriser.
                values[i] = FontVariation.FromFixed(FontVariation.ToFixed(value));
                if (DiffersFromDefault(values[i], axis)) differenceCount++;
            }
            return values;
        }

        /// <summary>
        /// The first entry with the tag wins. Tags are signed in AxisDefault and unsigned in the
        /// axis, hence the cast.
        /// </summary>
        static bool TryGetAxisDefault(IReadOnlyList<AxisDefault>? overrides, uint tag, out float value)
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

        /// <summary>The weight and slant of the font as it is.</summary>
        public void GetDefaultStyle(out int weight, out bool slanted) =>
            ResolveDefaultStyle(faceInfoField, VariableAxes, DefaultAxisValues, out weight, out slanted);

        public int DefaultWeight
        {
            get
            {
                GetDefaultStyle(out var weight, out _);
                return weight;
            }
        }

        internal static void ResolveDefaultStyle(
            in FaceInfo faceInfo, HB.hb_ot_var_axis_info_t[]? axes, float[]? values, out int weight, out bool slanted)
        {
            // A weight class below 1 counts as 400; larger ones are capped at 1000.
            weight = faceInfo.weightClass < 1 ? 400 : Math.Min(faceInfo.weightClass, 1000);
            slanted = faceInfo.isItalic;
            if (axes is null || values is null) return;

            var (axisSlant, hasSlantAxis) = (false, false);
            for (var i = 0; i < Math.Min(axes.Length, values.Length); i++)
            {
                if (!float.IsFinite(values[i])) continue;
                // The position in axisTags picks the rule: 0 sets the weight, 2 slants from 0.5
                // up, 3 slants when its size is above 0.01. Other positions, and -1 for an unknown
                // tag, change nothing.
                var axis = Array.IndexOf(FontVariation.axisTags, axes[i].tag);
                if (axis == 0) weight = (int)Math.Clamp(MathF.Round(values[i]), 1, 1000);
                else if (axis == 2) (axisSlant, hasSlantAxis) = (axisSlant || values[i] >= 0.5f, true);
                else if (axis == 3) (axisSlant, hasSlantAxis) = (axisSlant || MathF.Abs(values[i]) > 0.01f, true);
            }
            // Once a slant axis is present the axes overrule the face: an italic face whose one
            // slant axis stands at 0 is not slanted.
            if (hasSlantAxis) slanted = axisSlant;
        }
    }
}
