/*
 * Turns axis values into a VariationConfig, stores each distinct one once in the text's buffers,
 * and writes its number into the range's bytes. Axes resolved from the range's parameters come
 * first; if there are none, the modifier's own five values are used.
 */
namespace Halvane;

/// <summary>Sets the axes of a variable font: those that the markup names, or else all five.</summary>
[GenerateParameters]
public partial class VariationModifier : FaceChoiceModifier<byte>
{
    [StateProperty(nameof(MarkTextDirty)), Parameter, Unit("abs[1,1000]|%(25,225)|delta[-300,500]"), Essential] UnitValue weight = UnitValue.Absolute(400);
    [StateProperty(nameof(MarkTextDirty)), Parameter, Unit("abs[50,200]|%(50,200)|delta[-50,100]")] UnitValue width = UnitValue.Absolute(100);
    [StateProperty(nameof(MarkTextDirty)), Parameter, Unit("abs[0,1]|delta[0,1]")] UnitValue italic;
    [StateProperty(nameof(MarkTextDirty)), Parameter, Unit("abs(-90,90)|delta(-90,90)")] UnitValue slant;
    [StateProperty(nameof(MarkTextDirty)), Parameter, Unit("abs(1,144)|%(8,1200)|delta[-11,132]")] UnitValue opticalSize = UnitValue.Absolute(12);

    /// <summary>
    /// The order is a contract: the index here becomes the bit number in AddAxis, so it must follow
    /// the bits of AxisMask.
    /// </summary>
    static ParameterDescriptor<VariationModifier, UnitValue>[] AxisParams =>
        field ??= [Param.Weight, Param.Width, Param.Italic, Param.Slant, Param.OpticalSize];

    protected override string AttributeKey => AttributeKeys.Variation;

    protected override void OnApply(in RangeApplyContext context)
    {
        var config = new VariationConfig();
        for (var axis = 0; axis < AxisParams.Length; axis++)
            if (AxisParams[axis].TryResolve(this, context, out var value)) AddAxis(ref config, axis, value);
        // One resolved axis is enough to skip this, and the other axes then stay out of the mask.
        if (config.mask == AxisMask.None)
            for (var axis = 0; axis < AxisParams.Length; axis++) AddAxis(ref config, axis, AxisParams[axis].ReadRoot(this));
        // Bytes hold the index plus one, which leaves 0 for text without a variation: config 0 is
        // written as 1, and config 254 as 255. On -1 the range is left as it was.
        if (FindOrAddConfig(config) is >= 0 and var index) attribute!.FillRange(context.Segment.Range, (byte)(index + 1));
    }

    static void AddAxis(ref VariationConfig config, int axis, UnitValue value)
    {
        var position = new AxisValue(
            value.value, value.unit switch { UnitKind.Percent => AxisValueMode.Percent, UnitKind.Delta => AxisValueMode.Delta, _ => AxisValueMode.Absolute });
        var bit = (AxisMask)(1 << axis);
        config.mask |= bit;
        switch (bit)
        {
            case AxisMask.Wght: config.wght = position; break;
            case AxisMask.Wdth: config.wdth = position; break;
            case AxisMask.Ital: config.ital = position; break;
            case AxisMask.Slnt: config.slnt = position; break;
            default: config.opsz = position; break;
        }
    }

    /// <summary>-1 when the text has as many as a byte can tell apart.</summary>
    int FindOrAddConfig(in VariationConfig config)
    {
        ref var known = ref Buffers!.variationConfigs;
        // Equal settings share one entry, so repeated markup uses up no further numbers. The
        // search comes before the limit, so a known config is still found when the list is full.
        if (known.Span.IndexOf(config) is >= 0 and var index) return index;
        if (known.count >= byte.MaxValue) return -1;
        known.Add(config);
        return known.count - 1;
    }
}
