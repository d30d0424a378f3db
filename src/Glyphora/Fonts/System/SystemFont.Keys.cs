/*
 * Defines the values by which requests and opened fonts are found in the caches. A
 * SystemFontRequestKey says what was asked, with its characters packed into a
 * CodepointSequenceKey, and a SystemFontSourceKey says which face was opened and how. Equality and
 * hash must agree in each of them, and the arrays and strings they are built from must not change
 * afterwards.
 */
using System.Text;

namespace Halvane;

static partial class SystemFont
{
    /// <summary>A few characters, without a text of their own as long as there are no more than four.</summary>
    internal readonly record struct CodepointSequenceKey
    {
        /// <summary>
        /// The length takes part in equality, so one character and the same character followed by
        /// code point 0 stay different although the unused places hold 0.
        /// </summary>
        readonly int length, a, b, c, d;
        readonly string? overflow;

        public CodepointSequenceKey(ReadOnlySpan<int> sequence)
        {
            length = sequence.Length;
            if (length > 0) a = sequence[0];
            if (length > 1) b = sequence[1];
            if (length > 2) c = sequence[2];
            if (length > 3) d = sequence[3];
            // From five characters on the text decides equality, because the four numbers hold
            // only the beginning.
            if (length > 4) overflow = TextOf(sequence);
        }

        public int CodepointCount => length;

        /// <summary>
        /// Builds a new string on each call up to four characters, and gives an empty one for none.
        /// A number that is no Unicode scalar is therefore noticed only here, while a longer
        /// sequence throws in the constructor.
        /// </summary>
        public string GetText() => overflow ?? TextOf([.. new ReadOnlySpan<int>([a, b, c, d])[..length]]);

        static string TextOf(ReadOnlySpan<int> sequence)
        {
            // A code point takes at most two UTF-16 units, so the builder need not grow.
            var text = new StringBuilder(sequence.Length * 2);
            foreach (var codepoint in sequence)
                text.Append(IsUnicodeScalar(codepoint) ? new Rune(codepoint) : throw new ArgumentOutOfRangeException(nameof(codepoint)));
            return text.ToString();
        }
    }

    /// <summary>
    /// Language and family must not be null, as Equals and GetHashCode call methods on them;
    /// Resolve passes an empty string instead.
    /// </summary>
    internal readonly struct SystemFontRequestKey(
        CodepointSequenceKey sequence, string language, string family, int weight, bool italic, bool requireFamily, ResolutionMode mode)
        : IEquatable<SystemFontRequestKey>
    {
        public readonly CodepointSequenceKey sequence = sequence;
        public readonly string language = language, family = family;
        public readonly int weight = weight;
        public readonly bool italic = italic, requireFamily = requireFamily;
        public readonly ResolutionMode mode = mode;

        /// <summary>Equal but for the characters.</summary>
        public bool HasStyleOf(in SystemFontRequestKey other) =>
            weight == other.weight && italic == other.italic && requireFamily == other.requireFamily && mode == other.mode
            && language.Equals(other.language, StringComparison.OrdinalIgnoreCase) && family.Equals(other.family, StringComparison.OrdinalIgnoreCase);

        public bool Equals(SystemFontRequestKey other) => sequence == other.sequence && HasStyleOf(other);
        public override bool Equals(object? other) => other is SystemFontRequestKey key && Equals(key);
        /// <summary>
        /// Ignores case as HasStyleOf does. A hash that kept it would let "Arial" and "arial" be
        /// equal and still miss each other in a dictionary.
        /// </summary>
        public override int GetHashCode() => HashCode.Combine(
            sequence, language.GetHashCode(StringComparison.OrdinalIgnoreCase), family.GetHashCode(StringComparison.OrdinalIgnoreCase), weight, italic,
            requireFamily, mode);
    }

    /// <summary>Which face stands where on its axes, and in what size.</summary>
    internal readonly struct SystemFontSourceKey : IEquatable<SystemFontSourceKey>
    {
        readonly string descriptor;
        readonly int faceIndex, axesHash;
        readonly GlyphoraFont.AxisDefault[]? axes;
        readonly float scale;

        public SystemFontSourceKey(string? descriptor, int faceIndex, GlyphoraFont.AxisDefault[]? axes, float scale)
        {
            this.descriptor = descriptor ?? "";
            this.faceIndex = faceIndex;
            // The array is kept, not copied, and hashed once below. Changing it later would leave
            // the hash wrong and the entry impossible to find.
            this.axes = axes;
            this.scale = scale;
            var hash = new HashCode();
            foreach (var axis in axes ?? []) hash.Add(axis);
            axesHash = hash.ToHashCode();
        }

        /// <summary>
        /// Null axes and an empty array are equal, since both give an empty span, and both get the
        /// same hash.
        /// </summary>
        public bool Equals(SystemFontSourceKey other) =>
            faceIndex == other.faceIndex && scale == other.scale && descriptor == other.descriptor && axes.AsSpan().SequenceEqual(other.axes);
        public override bool Equals(object? other) => other is SystemFontSourceKey key && Equals(key);
        public override int GetHashCode() => HashCode.Combine(descriptor, faceIndex, axesHash, scale);
    }
}
