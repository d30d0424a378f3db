namespace Halvane;

/// <summary>Sets the height of the lines that its ranges touch, and for the whole text on which side of the lines the room goes.</summary>
[GenerateParameters]
public partial class LineHeightModifier : RangeListModifier<LineHeightModifier.Range>
{
    /// <summary>On top of the mode: a height, a factor (% or em) or a change. 0 is none.</summary>
    [StateProperty(nameof(MarkLayoutDirty)), Parameter, Unit("px|%|em|delta"), Essential] UnitValue heightValue;
    [StateProperty(nameof(MarkLayoutDirty)), Parameter, Essential] LineHeightMode mode;

    [StateProperty(nameof(MarkLayoutDirty)), Parameter, VisibleWhen(nameof(mode), nameof(LineHeightMode.Scaled))] float scale = 1.2f;
    [StateProperty(nameof(MarkLayoutDirty)), Parameter] LeadingDistribution leading;

    public readonly record struct Range(TextRange Text, UnitValue Height, LineHeightMode Mode, float Scale, LeadingDistribution Leading);

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        Listen(processor.OnCalculateLineHeight, OnCalculateLineHeight);
        Listen(processor.OnResolveLineHeight, OnResolveLineHeight);
        Listen(processor.ConfigureSettings, OnConfigure);
    }

    /// <summary>Markup may begin with a letter that says nothing.</summary>
    internal override int PlaceOfToken(int place, in ModifierParameters parameters) =>
        parameters.GetReader().TryPeek(out var first) && first is ['h' or 'H' or 's' or 'S'] ? place + 1 : place;

    protected override void OnApply(in RangeApplyContext context)
    {
        var reader = context.Parameters.GetReader();
        if (PlaceOfToken(0, context.Parameters) > 0) reader.Next(out _);
        ranges.Add(new(
            context.LineRange, Param.HeightValue.ResolveNext(ref reader, this, context), Param.Mode.ResolveNext(ref reader, this, context),
            Param.Scale.ResolveNext(ref reader, this, context), Param.Leading.ResolveNext(ref reader, this, context)));
    }

    void OnConfigure(ref TextProcessSettings settings) =>
        settings.layout.leadingDistribution = ranges.Span is [.., var last] ? last.Leading : LeadingDistribution.HalfLeading;

    void OnResolveLineHeight(ref LineHeightModeContext line)
    {
        foreach (var range in ranges.Span)
            if (range.Text.Overlaps(line.startCluster, line.endCluster)) (line.mode, line.scale) = (range.Mode, range.Scale);
    }

    /// <summary>The highest wish wins. Factors and changes go by the greatest height that is given, if any is.</summary>
    void OnCalculateLineHeight(ref LineHeightContext line)
    {
        var highest = float.NegativeInfinity;
        foreach (var range in ranges.Span)
            if (range.Height is { unit: UnitKind.Absolute, value: > 0 } && range.Text.Overlaps(line.startCluster, line.endCluster))
                highest = Math.Max(highest, range.Height.value);
        var basis = highest > 0 ? highest : line.lineAdvance;
        foreach (var range in ranges.Span)
        {
            if (!range.Text.Overlaps(line.startCluster, line.endCluster)) continue;
            highest = Math.Max(highest, range.Height switch
            {
                { unit: UnitKind.Delta, value: var change } => basis + change,
                { unit: UnitKind.Percent, value: > 0 and var percent } => basis * percent / 100,
                { unit: UnitKind.Em, value: > 0 and var factor } => basis * factor,
                _ => highest,
            });
        }
        if (float.IsFinite(highest)) line.lineAdvance = highest;
    }
}
