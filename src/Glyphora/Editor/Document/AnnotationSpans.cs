namespace Halvane;

/// <summary>What can be asked about the annotations of a text, as about a list. A text may have thousands: none is copied that isn't meant.</summary>
static class AnnotationSpans
{
    public delegate bool Test(in SourceAnnotation one);

    public static bool Exists(this ReadOnlySpan<SourceAnnotation> all, Test isMeant) => all.Find(isMeant) is not null;

    public static SourceAnnotation? Find(this ReadOnlySpan<SourceAnnotation> all, Test isMeant)
    {
        foreach (ref readonly var one in all)
            if (isMeant(one)) return one;
        return null;
    }

    public static SourceAnnotation? FindLast(this ReadOnlySpan<SourceAnnotation> all, Test isMeant)
    {
        for (var i = all.Length - 1; i >= 0; i--)
            if (isMeant(all[i])) return all[i];
        return null;
    }

    public static List<SourceAnnotation> FindAll(this ReadOnlySpan<SourceAnnotation> all, Test isMeant)
    {
        var found = new List<SourceAnnotation>();
        foreach (ref readonly var one in all)
            if (isMeant(one)) found.Add(one);
        return found;
    }
}
