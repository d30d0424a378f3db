namespace Halvane;

// Numbering the units of the ranges, and hiding those beyond the frontier.
partial class RevealModifier
{
    /// <summary>2.99995 units are three.</summary>
    const float Tolerance = 0.0001f;
    const int None = -1;

    // For each code point: the last range that covers it, its unit there, and its unit counted through all ranges.
    PooledBuffer<int> rangeOf, ordinals, unionOrdinals;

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

    void ComputeOwnership()
    {
        rangeOf.SetCount(Buffers!.codepoints.count);
        rangeOf.Span.Fill(None);
        for (var i = 0; i < ranges.count; i++)
            if (Buffers.Clip(ranges[i].Text) is { length: > 0 } text) rangeOf.Span[text.start..text.End].Fill(i);
        ordinals.SetCount(rangeOf.count);
        while (states.count < ranges.count) states.Add(default);
    }

    /// <summary>Counts the units of all covered text in its order. A gap between ranges ends a unit.</summary>
    int NumberSequentialAxis()
    {
        unionOrdinals.SetCount(rangeOf.count);
        var total = 0;
        for (var start = 0; start < rangeOf.count; start++)
        {
            if (rangeOf[start] == None) continue;
            var length = rangeOf.Span[start..].IndexOf(None) is >= 0 and var gap ? gap : rangeOf.count - start;
            var walk = RevealableClusterWalk.Over(Buffers!, new(start, length), unit);
            while (walk.MoveNext()) unionOrdinals.Span[walk.Cluster.start..walk.Cluster.End].Fill(walk.Eligible ? total + walk.Count() : None);
            (total, start) = (total + walk.UnitCount, start + length);
        }
        return total;
    }

    /// <summary>Gives the code points that a range owns their ordinals, and counts its own units.</summary>
    int NumberRange(int index, TextRange text)
    {
        var walk = RevealableClusterWalk.Over(Buffers!, text, UnitOf(ranges[index]));
        for (var ordinal = None; walk.MoveNext();)
        {
            var isCounted = walk.Eligible && rangeOf[walk.Cluster.start] == index;
            if (isCounted && perRange) ordinal = walk.Count();
            for (var i = walk.Cluster.start; i < walk.Cluster.End; i++)
                if (rangeOf[i] == index) ordinals[i] = !perRange ? unionOrdinals[i] : isCounted ? ordinal : None;
        }
        return walk.UnitCount;
    }

    static float ResolveFront(UnitValue front, int total) =>
        float.IsNaN(front.value) ? 0 : Math.Clamp(front.unit == UnitKind.Percent ? front.value / 100 * total : front.value, 0, total);

    /// <summary>A unit that the frontier stands in is shown if somebody can blend it.</summary>
    int VisibleUnits(float frontier) => HasGlyphHandler ? (int)MathF.Ceiling(frontier - Tolerance) : (int)(frontier + Tolerance);

    void WriteRangeFlags(int index, int axisTotal, byte bits)
    {
        var (text, last) = (Buffers!.Clip(ranges[index].Text), states[index]);
        var own = NumberRange(index, text);
        ref var state = ref states[index];
        state = new() { text = text, total = perRange ? own : axisTotal, content = XxHash64.Hash<int>(Buffers.codepoints.Span[text.start..text.End], 0) };
        state.front = ResolveFront(ranges[index].Front, state.total);

        // Another text just appears as it is.
        var isKnown = last.text == text && last.total == state.total && last.content == state.content;
        state.receding = isKnown && (state.front == last.front ? last.receding : state.front < last.front);
        var (visible, previousVisible) = (VisibleUnits(state.front), VisibleUnits(last.front));
        var hidden = Buffers.PrepareHiddenClusters();
        for (var i = text.start; i < text.End; i++)
        {
            if (rangeOf[i] != index) continue;
            var hides = ordinals[i] >= visible;
            if (hides) state.clipping = true;
            else if (ordinals[i] != None) state.shown = Cover(state.shown, new(i, 1));

            if (!isKnown) animations.Stop(i);
            else if (hides != (ordinals[i] >= previousVisible)) animations.Start(i, ranges[index].Entry?.HandlerFor(hides)?.Duration ?? 0, hides);
            // What is still on its way out is drawn, and keeps its room.
            if (hides && !animations.IsHiding(i)) hidden[i] |= bits;
        }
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
        var (left, end, count) = (MathF.Ceiling(front.value - Tolerance), 0, 0);
        if (!float.IsFinite(left)) return;
        foreach (var reached in Owner!.Units(from, ranges[0].Text))
            if (left-- >= 1) end = reached.End;
        // The last of collapsed lines holds all the hidden ones.
        if (from == TextUnit.Line && ranges[0].Collapse) end = Math.Min(end, states[0].shown.End);
        if (end == 0) return;
        foreach (var reached in Owner.Units(unit, ranges[0].Text))
            if (reached.start < end) count++;
        Front = UnitValue.Absolute(count);
    }
}
