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
    readonly TextRange typed;

    /// <param name="annotations">Those of the text with what was typed.</param>
    /// <param name="projection">That text as markup.</param>
    /// <param name="typed">What was typed, in places of the text.</param>
    public StandingMarkup(ReadOnlySpan<SourceAnnotation> annotations, in AttributedDocumentMarkup.Projection projection, TextRange typed)
    {
        (places, this.typed) = (projection.After, typed);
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
    public bool IsText(int index) => PlaceOf(index) is var place and >= 0 && !replaced.Contains(place);

    /// <summary>It is text that was there before the typing.</summary>
    public bool StoodThere(int index) => IsText(index) && !typed.Contains(PlaceOf(index));

    /// <summary>It is the one character that was just typed.</summary>
    public bool IsTyped(int index) => typed.length == 1 && PlaceOf(index) == typed.start;

    int PlaceOf(int index)
    {
        var place = Array.BinarySearch(places, index);
        while (place >= 0 && place + 1 < places.Length && places[place + 1] == index) place++;
        return place;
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
