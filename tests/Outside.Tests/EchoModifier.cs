/*
 * Draws fainter blue copies of the letters in its ranges. OnApply notes each range with its
 * resolved parameters, OnGlyphEffect asks for the copies of a glyph, and OnEmitQuad paints, fades
 * and moves each one. The payload links the last two by an index into the list, so the list must
 * stay as it is between them.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;

namespace Outside;

/// <summary>An effect: each letter is repeated below itself, fainter every time.</summary>
[GenerateParameters]
public sealed partial class EchoModifier : EffectModifier
{
    /// <summary>From one repetition to the next, in pixels.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] float distance = 12;

    [StateProperty(nameof(MarkMeshDirty)), Parameter] int count = 2;

    readonly List<(TextRange Range, float Distance, int Count)> ranges = [];

    public override bool RendersBehindFill => true;

    protected override void BeforeApply() => ranges.Clear();

    protected override void OnApply(in RangeApplyContext context) =>
        ranges.Add((context.Segment.Range, Param.Distance.Resolve(this, context), Param.Count.Resolve(this, context)));

    protected override void OnGlyphEffect()
    {
        var cluster = CurrentGlyph.Cluster;
        var index = ranges.FindIndex(entry => cluster >= entry.Range.start && cluster < entry.Range.End);
        // The low eight bits hold the number of the copy, the rest the index of the range: copy 1
        // of range 2 is 0x201.
        for (var i = 0; index >= 0 && i < ranges[index].Count; i++) EnqueueDuplicate(CurrentFace, payload: index << 8 | i);
    }

    protected override void OnEmitQuad(int sourceBaseIdx, int destBaseIdx, int payload)
    {
        var (copy, time) = (QuadAt(destBaseIdx), (payload & 0xFF) + 1);
        copy.Paint(new Color32(0, 0, 255, 255));
        // The first copy keeps 1/2 of its strength, the second 1/3; at a distance of 12 they lie
        // 12 and 24 lower.
        copy.Fade(1f / (time + 1));
        copy.Move(0, -time * ranges[payload >> 8].Distance);
    }
}
