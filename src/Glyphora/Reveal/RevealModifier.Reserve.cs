using Zarnock.Engine;

namespace Halvane;

// Room for a label behind text whose lines collapse, so that "more" ends the last line instead of standing alone below it.
partial class RevealModifier
{
    string? reserveWarnedFor;

    bool Reserves(in RevealRange range) => StageOf(range) == RevealStage.Layout && !string.IsNullOrEmpty(range.ReserveFor);

    bool TryGetLabel(in RevealRange range, out TextRange label) => Owner!.TryGetLabeled(range.ReserveFor, out label) && label.length > 0;

    /// <summary>For a text that is as wide as it wants to be.</summary>
    void ReserveLabelWidth()
    {
        foreach (ref readonly var range in ranges.Span)
        {
            if (!Reserves(range) || !TryGetLabel(range, out var label)) continue;
            var width = 0f;
            foreach (ref readonly var glyph in Buffers!.shapedGlyphs.Span)
                if (label.Contains(glyph.cluster)) width += glyph.advanceX;
            Processor.ReserveLineWidth(width);
        }
    }

    void ReserveLastLines()
    {
        if (Processor.CurrentLineBreakWidth >= TextProcessSettings.FloatMax) return;
        for (var i = 0; i < ranges.count; i++)
        {
            if (!Reserves(ranges[i]) || states[i] is not { clipping: true, shown.length: > 0 } || IsHiding(i)) continue;
            if (TryGetLabel(ranges[i], out var label)) MakeRoom(ref states[i].shown, label);
            else WarnOfMissingLabel(ranges[i].ReserveFor);
        }
    }

    /// <summary>Text on its way out still stands between the frontier and the label.</summary>
    bool IsHiding(int range)
    {
        foreach (var codepoint in animations.Codepoints)
            if (units.RangeOf[codepoint] == range && animations.IsHiding(codepoint)) return true;
        return false;
    }

    /// <summary>Hides the last words that are shown, as many as it takes.</summary>
    void MakeRoom(ref TextRange shown, TextRange label)
    {
        var (buffers, bits) = (Buffers!, BitsOf(RevealStage.Layout));
        var widths = Processor.CurrentLayoutWidths;
        var hidden = buffers.PrepareHiddenClusters();
        if (widths.Length < hidden.Length || label.End > hidden.Length) return;

        ref readonly var line = ref buffers.lines[SelectionHitTest.FindLineAtCodepoint(shown.End - 1, buffers.lines.Span)];
        var room = Processor.CurrentLineBreakWidth - line.startMargin;
        for (var i = line.range.start; i < Math.Max(shown.End, label.End); i++)
            if (i < shown.End || (hidden[i] & bits) == 0) room -= widths[i];
        if (room >= 0) return;

        // What stands before the range isn't its to hide.
        var (cut, first) = (shown.End, Math.Max(line.range.start, shown.start));
        while (cut > first && (room < 0 || buffers.breakOpportunities[cut] == LineBreakType.None)) room += widths[--cut];
        foreach (ref var flags in hidden[cut..shown.End]) flags |= bits;
        shown = TextRange.Between(shown.start, cut);
    }

    void WarnOfMissingLabel(string? label)
    {
        if (label == reserveWarnedFor) return;
        reserveWarnedFor = label;
        Log.Warning($"[RevealModifier] Reserve For '{label}' matches no labeled range; nothing is held back for it. "
            + $"A label goes between a tag's name and its value: <tag #{label}=value>.");
    }
}
