namespace Halvane.Tests.Ranges;

/// <summary>Stands for the text that a source is bound to.</summary>
sealed class BoundText
{
    public TextSnapshot Snapshot { get; private set; } = new("0123456789", new(1));
    public int Changes { get; private set; }

    public void Take(RangeSource source) => source.Bind(this, () => Changes++, () => Snapshot, Snapshot);

    public void Edit(string text, params RangeSource[] sources)
    {
        Snapshot = new(text, new(Snapshot.Revision.Value + 1));
        foreach (var source in sources) source.SetSnapshot(Snapshot);
    }

    /// <summary>The ranges of a source, as "start..end parameter".</summary>
    public string Collect(RangeSource source)
    {
        var matches = new List<RangeSourceMatch>();
        source.Collect(Snapshot, matches);
        return string.Join(", ", matches.Select(match =>
            $"{string.Join('+', match.Segments.Select(segment => segment.Range))} {match.Parameters.ResolvedValue}".TrimEnd()));
    }
}
