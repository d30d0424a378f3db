namespace Halvane;

/// <summary>
/// What can be asked about the annotations of a text, as about a list. A text may have thousands, and most questions are about a few places: what doesn't touch the given
/// range is passed over.
/// </summary>
static class AnnotationSpans
{
    public delegate bool Test(in SourceAnnotation one);

    public static bool Exists(this ReadOnlySpan<SourceAnnotation> all, Test isMeant, int start = 0, int end = int.MaxValue) => all.Find(isMeant, start, end) is not null;

    public static SourceAnnotation? Find(this ReadOnlySpan<SourceAnnotation> all, Test isMeant, int start = 0, int end = int.MaxValue)
    {
        foreach (ref readonly var one in all)
            if (one.start <= end && start <= one.end && isMeant(one)) return one;
        return null;
    }

    public static SourceAnnotation? FindLast(this ReadOnlySpan<SourceAnnotation> all, Test isMeant, int start = 0, int end = int.MaxValue)
    {
        for (var i = all.Length - 1; i >= 0; i--)
            if (all[i].start <= end && start <= all[i].end && isMeant(all[i])) return all[i];
        return null;
    }

    public static List<SourceAnnotation> FindAll(this ReadOnlySpan<SourceAnnotation> all, Test isMeant, int start = 0, int end = int.MaxValue)
    {
        var found = new List<SourceAnnotation>();
        foreach (ref readonly var one in all)
            if (one.start <= end && start <= one.end && isMeant(one)) found.Add(one);
        return found;
    }
}
