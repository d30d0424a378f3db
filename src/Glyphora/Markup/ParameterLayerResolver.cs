/*
 * Merges two parameter strings place by place into one buffer. Apply walks both side by side:
 * MergeSegments pairs the parts between semicolons, MergeSegment goes into a pair that has
 * parentheses, and MergeSlots pairs what stands between commas. An empty place in the written
 * parameter takes the default, so that leaving it blank can't clear one. They append to one
 * Writer, which goes from method to method by reference.
 */
namespace Halvane;

/// <summary>
/// Lays the parameter written in markup over the default one. Commas part slots, semicolons part groups of slots, and a group in
/// parentheses holds groups of its own: «red,,2» over «blue,1,3» is «red,1,2».
/// </summary>
public static class ParameterLayerResolver
{
    const int StackChars = 256;

    /// <summary>Groups nested deeper are taken as they are written.</summary>
    const int MaxDepth = 32;

    /// <summary>
    /// Null comes back only when both are empty. With one side empty, the other is returned as
    /// written, its white space included.
    /// </summary>
    public static string? Apply(ReadOnlySpan<char> parameter, ReadOnlySpan<char> defaults)
    {
        if (defaults.IsEmpty) return parameter.IsEmpty ? null : parameter.ToString();
        if (parameter.IsEmpty) return defaults.ToString();
        // Each character of the result comes from one of the two, so that their lengths together
        // are room enough.
        var length = parameter.Length + defaults.Length;
        var merged = new Writer(length <= StackChars ? stackalloc char[StackChars] : new char[length]);
        MergeSegments(parameter, defaults, ref merged, 0);
        return merged.ToString();
    }

    /// <summary>The first value as a whole, followed by the defaults after their first group.</summary>
    public static string? ApplyOpaqueFirst(ReadOnlySpan<char> first, ReadOnlySpan<char> defaults)
    {
        if (defaults.IsEmpty) return first.IsEmpty ? null : first.ToString();
        if (first.IsEmpty) return defaults.ToString();
        // The first value isn't split: its own separators stay, and defaults don't fill its
        // missing slots. «a» over «x,y;z» is «a;z».
        var rest = defaults[ParameterTokenizer.Next(defaults, ';', out _)..];
        return rest.IsEmpty ? first.ToString() : $"{first};{rest}";
    }

    static void MergeSegments(ReadOnlySpan<char> parameter, ReadOnlySpan<char> defaults, ref Writer merged, int depth)
    {
        var start = merged.Length;
        for (var isFirst = true; !parameter.IsEmpty || !defaults.IsEmpty; isFirst = false)
        {
            parameter = parameter[ParameterTokenizer.Next(parameter, ';', out var segment)..];
            defaults = defaults[ParameterTokenizer.Next(defaults, ';', out var fallback)..];
            if (!isFirst) merged.Add(";");
            if (segment.IsEmpty) merged.Add(fallback);
            else MergeSegment(segment.Trim(), fallback.Trim(), ref merged, depth);
        }
        // Trimming stops where this level began, so that the separators of an enclosing one stay.
        merged.TrimEnd(';', start);
    }

    static void MergeSegment(ReadOnlySpan<char> segment, ReadOnlySpan<char> fallback, ref Writer merged, int depth)
    {
        // Parentheses on one side are enough: «5» over «(1,2)» goes on as «5» over «1,2» and gives
        // «(5,2)».
        if (!ParameterTokenizer.HasOuterGroup(segment) && !ParameterTokenizer.HasOuterGroup(fallback)) MergeSlots(segment, fallback, ref merged);
        else if (depth == MaxDepth) merged.Add(segment);
        else
        {
            merged.Add("(");
            MergeSegments(Inner(segment), Inner(fallback), ref merged, depth + 1);
            merged.Add(")");
        }
    }

    static ReadOnlySpan<char> Inner(ReadOnlySpan<char> segment) => ParameterTokenizer.HasOuterGroup(segment) ? segment[1..^1] : segment;

    static void MergeSlots(ReadOnlySpan<char> segment, ReadOnlySpan<char> fallback, ref Writer merged)
    {
        var start = merged.Length;
        for (var isFirst = true; !segment.IsEmpty || !fallback.IsEmpty; isFirst = false)
        {
            segment = segment[ParameterTokenizer.Next(segment, ',', out var slot)..];
            fallback = fallback[ParameterTokenizer.Next(fallback, ',', out var standard)..];
            // Written even between empty slots, so that later ones keep their place: «,,2» over
            // «blue» is «blue,,2».
            if (!isFirst) merged.Add(",");
            slot = slot.Trim();
            merged.Add(slot.IsEmpty ? standard.Trim() : slot);
        }
        merged.TrimEnd(',', start);
    }

    /// <summary>
    /// Pass it by reference: a copy would keep its own Length, and what it added would be lost to
    /// the caller.
    /// </summary>
    ref struct Writer(Span<char> buffer)
    {
        readonly Span<char> buffer = buffer;

        public int Length { get; private set; }

        public void Add(ReadOnlySpan<char> text)
        {
            text.CopyTo(buffer[Length..]);
            Length += text.Length;
        }

        public void TrimEnd(char separator, int start)
        {
            while (Length > start && buffer[Length - 1] == separator) Length--;
        }

        public override readonly string ToString() => buffer[..Length].ToString();
    }
}
