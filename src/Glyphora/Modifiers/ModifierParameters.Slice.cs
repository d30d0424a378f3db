namespace Halvane;

partial struct ModifierParameters
{
    /// <summary>Part of a string. An opaque one counts as a whole, also when it is empty.</summary>
    readonly struct ParameterSlice
    {
        readonly string? value;
        readonly int start;

        /// <summary>The length, or its complement for an opaque slice.</summary>
        readonly int encodedLength;

        public ParameterSlice(string? value, bool opaque) : this(value, 0, opaque ? ~(value?.Length ?? 0) : value?.Length ?? 0) { }

        ParameterSlice(string? value, int start, int encodedLength)
        {
            this.value = value;
            this.start = start;
            this.encodedLength = encodedLength;
        }

        public bool IsOpaque => encodedLength < 0;
        public int Length => IsOpaque ? ~encodedLength : encodedLength;
        public bool IsEmpty => Length == 0;
        public ReadOnlySpan<char> Span => value.AsSpan(start, Length);

        /// <summary>The string itself when the slice covers all of it.</summary>
        public string? Materialize() => IsEmpty ? null : Length == value!.Length ? value : Span.ToString();

        public ParameterSlice Segment(int index) =>
            ParameterTokenizer.Group(Span, index, out var offset, out var length) && length > 0 ? new(value, start + offset, length) : default;

        public ParameterSlice Unwrap() =>
            !IsOpaque && ParameterTokenizer.TryUnwrapGroup(Span, out var offset, out var length) ? new(value, start + offset, length) : this;
    }
}
