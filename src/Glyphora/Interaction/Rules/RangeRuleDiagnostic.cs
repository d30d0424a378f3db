/*
 * Copies the state of one rule instance, and the signals of its range, into plain values. All of
 * it is read during construction, so a diagnostic doesn't follow the instance afterwards.
 */
namespace Halvane;

public sealed class RangeRuleDiagnostic(RangeRuleInstance instance, in RangeSignalReader signals)
{
    public RangeIdentity Entity { get; } = instance.Entity;
    /// <summary>
    /// Not valid when the rule looks at whole ranges.
    /// </summary>
    public RangeSegmentId Segment { get; } = instance.Segment;
    public Type? PlaybackType { get; } = instance.Definition.Playback?.GetType();

    /// <summary>The parameters that the rule changes.</summary>
    public string Target { get; } = string.Join(", ", instance.Definition.Changes.Select(change => $"{change?.TargetNode}.{change?.ParameterId}"));
    /// <summary>
    /// Can be above 0 while SelectorMatched is false, as when a rule is still fading out.
    /// </summary>
    public float Weight { get; } = instance.Weight;
    public bool SelectorMatched { get; } = instance.SelectorMatched;
    public bool Transitioning { get; } = instance.Transitioning;
    public int TargetCount { get; } = instance.TargetCount;
    /// <summary>
    /// From here on the values come from the signals passed in, not from the instance, so the
    /// caller must pass those of the same range.
    /// </summary>
    public bool Hovered { get; } = signals.Get(RangeSignals.Hovered);
    public bool Pressed { get; } = signals.Get(RangeSignals.Pressed);
    public bool Focused { get; } = signals.Get(RangeSignals.Focused);
    public bool Disabled { get; } = signals.Get(RangeSignals.Disabled);
    public float LongPressProgress { get; } = signals.Get(RangeSignals.LongPressProgress);
    public float LoadingProgress { get; } = signals.Get(RangeSignals.LoadingProgress);
    public float DragProgress { get; } = signals.Get(RangeSignals.DragProgress);
    public float VoiceProgress { get; } = signals.Get(RangeSignals.VoiceProgress);
}
