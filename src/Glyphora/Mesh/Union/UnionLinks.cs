namespace Halvane;

/// <summary>Which glyphs are united with which. What has too many neighbours, or neighbours that don't go together, is left out.</summary>
readonly ref struct UnionLinks(Span<UnionCandidate> candidates, Span<int> slots)
{
    readonly Span<int> slots = slots;

    public Span<UnionCandidate> Candidates { get; } = candidates;

    public Span<int> Of(int candidate) => slots.Slice(GlyphUnionBurst.MaxNeighbours * candidate, Candidates[candidate].links);

    public void Link(int a, int b)
    {
        ref var first = ref Candidates[a];
        ref var second = ref Candidates[b];
        first.dropped |= first.links == GlyphUnionBurst.MaxNeighbours;
        second.dropped |= second.links == GlyphUnionBurst.MaxNeighbours;
        if (first.dropped || second.dropped) return;
        first.links++;
        second.links++;
        Of(a)[^1] = b;
        Of(b)[^1] = a;
    }

    /// <summary>A shader sees a glyph's neighbours from that glyph only: where two of them overlap on it, they must be neighbours too.</summary>
    public void Prune()
    {
        UnlinkDropped();
        for (var c = 0; c < Candidates.Length; c++)
        {
            var neighbours = Of(c);
            for (var j = 0; j < neighbours.Length && !Candidates[c].dropped; j++)
                foreach (var other in neighbours[(j + 1)..])
                    if (!Of(neighbours[j]).Contains(other) && GlyphUnionBurst.OverlapOn(Candidates[c], Candidates[neighbours[j]], Candidates[other]))
                    {
                        Candidates[c].dropped = true;
                        break;
                    }
        }
        UnlinkDropped();
    }

    void UnlinkDropped()
    {
        for (var c = 0; c < Candidates.Length; c++)
        {
            if (!Candidates[c].dropped) continue;
            foreach (var neighbour in Of(c))
            {
                var links = Of(neighbour);
                links[links.IndexOf(c)] = links[^1];
                Candidates[neighbour].links--;
            }
            Candidates[c].links = 0;
        }
    }

    /// <summary>Gives each linked glyph its place in the records; returns their length.</summary>
    public int AssignRecords()
    {
        var total = 0;
        foreach (ref var one in Candidates)
        {
            if (one.links == 0) continue;
            one.record = total;
            total += GlyphUnionBurst.RecordLength(one.links);
        }
        return total;
    }
}
