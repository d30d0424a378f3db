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
