namespace Halvane;

/// <summary>
/// The markup that a text has already while somebody types more of it. What is typed takes effect when it is closed itself: it never ends
/// with the end of what stands there.
/// </summary>
sealed class StandingMarkup
{
    /// <summary>Where each character of the text is written, and those of them that aren't written as text.</summary>
    readonly int[] places;
    readonly HashSet<int> replaced = [];
    readonly List<int> formulas = [], literals = [];

    public StandingMarkup(ReadOnlySpan<SourceAnnotation> annotations, in AttributedDocumentMarkup.Projection projection)
    {
        places = projection.After;
        foreach (ref readonly var annotation in annotations)
        {
            if (annotation.IsAtomic && annotation.start < annotation.end) replaced.Add(annotation.start);
            if (string.IsNullOrEmpty(annotation.prefix)) continue;
            if (annotation.sourceRule is MathParseRule) formulas.Add(places[annotation.start]);
            else if (annotation.sourceRule is NoparseTagRule) literals.Add(places[annotation.start] - annotation.prefix.Length);
        }
        formulas.Sort();
        literals.Sort();
    }

    /// <summary>No markup has begun there yet.</summary>
    public bool IsText(int index)
    {
        var place = Array.BinarySearch(places, index);
        while (place >= 0 && place + 1 < places.Length && places[place + 1] == index) place++;
        return place >= 0 && !replaced.Contains(place);
    }

    /// <summary>How far a formula can reach that begins at a place.</summary>
    public int EndOfFormula(int index, int length) => Next(formulas, index, length);

    /// <summary>The same for text in which nothing is markup.</summary>
    public int EndOfLiteral(int index, int length) => Next(literals, index, length);

    static int Next(List<int> starts, int index, int length)
    {
        var next = starts.BinarySearch(index + 1);
        if (next < 0) next = ~next;
        return next < starts.Count ? starts[next] : length;
    }
}
