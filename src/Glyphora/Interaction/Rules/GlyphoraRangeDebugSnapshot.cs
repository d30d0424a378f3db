using Zarnock.Engine;

namespace Halvane;

/// <summary>The interactive ranges of a text and their rules at one moment, for who looks for a fault. Taking it changes nothing.</summary>
public sealed record GlyphoraRangeDebugSnapshot(
    GlyphoraBase Text, TextRevision Revision, IReadOnlyList<RangeEntityDiagnostic> Entities, IReadOnlyList<RangeRuleDiagnostic> Rules)
{
    public static GlyphoraRangeDebugSnapshot Capture(GlyphoraBase text)
    {
        if (!EngineObject.Exists(text)) throw new ArgumentNullException(nameof(text));
        var (entities, rules) = (new List<RangeEntityDiagnostic>(), new List<RangeRuleDiagnostic>());
        if (GlyphoraInteractions.TryGet(text, out var interactions)) interactions.AppendDiagnostics(entities);
        if (GlyphoraRanges.TryGet(text, out var ranges)) ranges.AppendDiagnostics(rules);
        return new(text, text.AttributeParser?.TextSnapshot.Revision ?? default, entities, rules);
    }
}

/// <summary>A range that can have the focus. Rectangles lie in the text's own space.</summary>
public sealed record RangeEntityDiagnostic(
    InteractiveRange Range, IReadOnlyList<RangeSegment> Segments, IReadOnlyList<Rect> HitFragments, Rect Bounds, Type ModifierType, StateNodeId ModifierNode,
    RangeState State, bool Focused, int StyleOrder, int RegistrationOrder, bool PassThrough);

public sealed class RangeRuleDiagnostic(RangeRuleInstance instance, in RangeSignalReader signals)
{
    public RangeIdentity Entity { get; } = instance.Entity;
    public RangeSegmentId Segment { get; } = instance.Segment;
    public Type? PlaybackType { get; } = instance.Definition.Playback?.GetType();

    /// <summary>The parameters that the rule changes.</summary>
    public string Target { get; } = string.Join(", ", instance.Definition.Changes.Select(change => $"{change?.TargetNode}.{change?.ParameterId}"));
    public float Weight { get; } = instance.Weight;
    public bool SelectorMatched { get; } = instance.SelectorMatched;
    public bool Transitioning { get; } = instance.Transitioning;
    public int TargetCount { get; } = instance.TargetCount;
    public bool Hovered { get; } = signals.Get(RangeSignals.Hovered);
    public bool Pressed { get; } = signals.Get(RangeSignals.Pressed);
    public bool Focused { get; } = signals.Get(RangeSignals.Focused);
    public bool Disabled { get; } = signals.Get(RangeSignals.Disabled);
    public float LongPressProgress { get; } = signals.Get(RangeSignals.LongPressProgress);
    public float LoadingProgress { get; } = signals.Get(RangeSignals.LoadingProgress);
    public float DragProgress { get; } = signals.Get(RangeSignals.DragProgress);
    public float VoiceProgress { get; } = signals.Get(RangeSignals.VoiceProgress);
}
