/*
 * Leaves the matching to the base class, then passes this rule's default parameter to the ranges
 * the base appended during that call. Both overrides note the list's length first, so ranges
 * already there are not touched.
 */
namespace Halvane;

/// <summary>A tag of any name; what its parameter leaves empty is taken from the default one.</summary>
public partial class TagRule : TagParseRule
{
    [StateProperty(nameof(NotifyChanged))] string? tag = "tag";
    [StateProperty(nameof(NotifyChanged))] string? defaultParameter;

    public TagRule() { }
    public TagRule(string? tag) => this.tag = tag;

    public string? Name => tag;
    public override string? TagName => tag;

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        var before = results.Count;
        var next = base.TryMatch(text, index, results);
        ApplyDefaults(results, before);
        return next;
    }

    public override void Finalize(ReadOnlySpan<char> text, PooledList<ParsedRange> results)
    {
        var before = results.Count;
        base.Finalize(text, results);
        ApplyDefaults(results, before);
    }

    void ApplyDefaults(PooledList<ParsedRange> results, int fromIndex)
    {
        // With 3 ranges noted before and 5 now, only indices 3 and 4 are visited; a call that
        // appended nothing loops zero times.
        for (var i = fromIndex; i < results.Count; i++) results[i].SetDefaultParameter(defaultParameter);
    }

    public override string ToString() => string.IsNullOrEmpty(tag) ? "Tag" : $"Tag [{tag}]";
}
