namespace Halvane;

// Numbering the units of the ranges, and hiding those beyond the frontier.
partial class RevealModifier
{
    /// <summary>2.99995 units are three.</summary>
    const float Tolerance = 0.0001f;
    const int None = RevealUnits.None;

    readonly RevealUnits units = new();

    /// <summary>How many units all ranges have together.</summary>
    int axisTotal;

    /// <summary>One for each range. They outlive the ranges, which are made anew whenever the modifier is applied.</summary>
    PooledBuffer<RangeState> states;

    /// <summary>What a frontier that is a number counts.</summary>
    TextUnit numberedUnit;

    /// <summary>A range as it was written last.</summary>
    struct RangeState
    {
        public TextRange text, shown;
        public int total;
        public float front;
        public ulong content;
        public bool receding, clipping;
    }

    int WrittenCount => IsInitialized ? Math.Min(ranges.count, states.count) : 0;

    static TextRange Cover(TextRange a, TextRange b) =>
        a.length == 0 ? b : b.length == 0 ? a : TextRange.Between(Math.Min(a.start, b.start), Math.Max(a.End, b.End));

    /// <summary>The number of units up to a place of the text as it is shown.</summary>
    internal int CountUpTo(int place)
    {
        var hidden = IsInitialized || Whole is not null ? null : CountHidden();
        var counted = (hidden ?? Whole)?.Units ?? units;
        // Lines that collapse have been counted before they did.
        if (counted == units && !HasStage(RevealStage.Layout))
        {
            ComputeOwnership();
            if (!perRange) Number(None, new(0, units.Length));
            else
                for (var i = 0; i < ranges.count; i++) Number(i, Buffers!.Clip(ranges[i].Text));
        }
        var last = Math.Min(place, counted.Length) - 1;
        while (last >= 0 && (counted.RangeOf[last] == None || counted.Ordinals[last] == None)) last--;
        var count = last < 0 ? 0 : counted.Ordinals[last] + 1;
        hidden?.Return();
        return count;
    }

    /// <summary>In a text that nobody sees, no range is applied.</summary>
    WholeReveal CountHidden()
    {
        var (found, all) = (new List<ModifierRange>(), new WholeReveal());
        GetRanges(found);
        all.Count(Owner!.CleanText.ToString(), found.ConvertAll(range => new WholeReveal.Range(
            range.Range, perRange ? Param.Unit.CascadeFrom(this, range.Parameters) : unit, range.Parameters)), perRange);
        return all;
    }

    void ComputeOwnership()
    {
        units.Begin(Buffers!.codepoints.count);
        for (var i = 0; i < ranges.count; i++) units.Cover(i, Buffers.Clip(ranges[i].Text));
        while (states.count < ranges.count) states.Add(default);
    }

    /// <summary>Numbers the units of a range, or of all of them, and returns how many there are.</summary>
    int Number(int range, TextRange text)
    {
        var count = range == None ? units.NumberAll(Buffers!, unit, text) : units.NumberRange(Buffers!, ranges[range].Unit, range, text);
        if (Whole is not { } all) return count;
        var found = all.Continue(units, range, text, Owner!.AttributeParser!);
        return found == None ? count : all.Ranges[found].Total;
    }

    static float ResolveFront(UnitValue front, int total) =>
        float.IsNaN(front.value) ? 0 : Math.Clamp(front.unit == UnitKind.Percent ? front.value / 100 * total : front.value, 0, total);

    /// <summary>A unit that the frontier stands in is shown if somebody can blend it.</summary>
    int VisibleUnits(float frontier) => HasGlyphHandler ? (int)MathF.Ceiling(frontier - Tolerance) : (int)(frontier + Tolerance);

    void WriteRangeFlags(int index, byte bits)
    {
        var (text, last) = (Buffers!.Clip(ranges[index].Text), states[index]);
        var state = new RangeState
        {
            text = text, total = perRange ? Number(index, text) : axisTotal,
            content = Whole is { } all ? (ulong)all.Revision : XxHash64.Hash<int>(Buffers.codepoints.Span[text.start..text.End], 0),
        };
        state.front = ResolveFront(ranges[index].Front, state.total);

        // Another text just appears as it is.
        var isKnown = (last.text == text || whole is not null) && last.total == state.total && last.content == state.content;
        state.receding = isKnown && (state.front == last.front ? last.receding : state.front < last.front);
        var (visible, previousVisible) = (VisibleUnits(state.front), VisibleUnits(last.front));
        var isShown = !Owner!.IsMeasuring;
        ReadOnlySpan<int> rangeOf = units.RangeOf, ordinals = units.Ordinals;
        var hidden = Buffers.PrepareHiddenClusters();
        for (var i = text.start; i < text.End; i++)
        {
            if (rangeOf[i] != index) continue;
            var hides = ordinals[i] >= visible;
            if (hides) state.clipping = true;
            else if (ordinals[i] != None) state.shown = Cover(state.shown, new(i, 1));

            if (isShown && !isKnown) animations.Stop(i);
            else if (isShown && hides != (ordinals[i] >= previousVisible)) animations.Start(i, ranges[index].Entry?.HandlerFor(hides)?.Duration ?? 0, hides);
            // What is still on its way out is drawn, and keeps its room.
            if (hides && !(isKnown && animations.IsHiding(i))) hidden[i] |= bits;
        }
        // What is measured leaves no past for what is shown.
        states[index] = isShown ? state : last with { shown = state.shown, clipping = state.clipping };
    }

    /// <summary>Goes by the text as it was laid out last, and waits while that lacks the words or lines.</summary>
    void SyncNumberedUnit()
    {
        if (numberedUnit == unit || !IsInitialized || !CanNumber(numberedUnit) || !CanNumber(unit)) return;
        var from = numberedUnit;
        numberedUnit = unit;
        if (front.unit != UnitKind.Percent && WrittenCount > 0) ConvertFront(from);
    }

    bool CanNumber(TextUnit kind) => kind switch
    {
        TextUnit.Word => Buffers!.wordBoundaries.count >= Buffers.codepoints.count,
        TextUnit.Line => Buffers!.lines.count > 0,
        _ => true,
    };

    /// <summary>A unit that was reached in part counts whole.</summary>
    void ConvertFront(TextUnit from)
    {
        var reached = MathF.Ceiling(front.value - Tolerance);
        if (!float.IsFinite(reached)) return;
        ComputeOwnership();
        var (buffers, counted, text) = (Buffers!, units, perRange ? Buffers!.Clip(ranges[0].Text) : new(0, units.Length));
        // The last of collapsed lines holds all the hidden ones.
        var last = (from == TextUnit.Line && ranges[0].Collapse ? VisibleRangeIn(text).End : text.End) - 1;
        if (Whole is { Ranges: [var first, ..] } all)
        {
            (buffers, counted, text) = (all.Buffers, all.Units, perRange ? first.Text : new(0, all.Units.Length));
            last = text.End - 1;
            all.Lend(Owner!.AttributeParser!);
            wholeKey = default;
        }
        counted.NumberAll(buffers, from, text);
        while (last >= text.start && (counted.RangeOf[last] == None || counted.Ordinals[last] == None || counted.Ordinals[last] >= reached)) last--;
        if (last < text.start) return;
        counted.NumberAll(buffers, unit, text);
        Front = UnitValue.Absolute(counted.Ordinals[last] + 1);
    }
}
