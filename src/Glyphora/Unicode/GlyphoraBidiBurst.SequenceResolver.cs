using static Halvane.BidiClass;

namespace Halvane;

partial class GlyphoraBidiBurst
{
    /// <summary>
    /// The classes of one isolating run sequence, laid side by side without the characters that the rules ignore. The directions
    /// around it are before and after.
    /// </summary>
    readonly ref struct SequenceResolver(ReadOnlySpan<int> codePoints, UnicodeTables tables, BidiScratch scratch,
        ReadOnlySpan<BidiClass> originalClasses, ReadOnlySpan<int> indices, Span<BidiClass> types,
        BidiClass embedding, BidiClass before, BidiClass after)
    {
        readonly ReadOnlySpan<int> codePoints = codePoints;
        readonly ReadOnlySpan<BidiClass> originalClasses = originalClasses;
        readonly ReadOnlySpan<int> indices = indices;
        readonly Span<BidiClass> types = types;

        public void Resolve(Span<BidiClass> classes)
        {
            for (var k = 0; k < types.Length; k++) types[k] = classes[indices[k]];
            ResolveWeakTypes();
            ResolvePairedBrackets();
            ResolveNeutralTypes();
            for (var k = 0; k < types.Length; k++) classes[indices[k]] = types[k];
        }

        void ResolveWeakTypes()
        {
            // W1 to W3: marks follow their letter, digits after Arabic letters are Arabic.
            var (previous, strong) = (before, before);
            foreach (ref var type in types)
            {
                if (type is NonspacingMark) type = IsIsolateControl(previous) ? OtherNeutral : previous;
                previous = type;
                if (type is LeftToRight or RightToLeft or ArabicLetter) strong = type;
                if (type is EuropeanNumber && strong is ArabicLetter) type = ArabicNumber;
            }
            types.Replace(ArabicLetter, RightToLeft);

            // W4: one separator between two numbers of a kind.
            for (var k = 1; k + 1 < types.Length; k++)
                if (types[k] is CommonSeparator && types[k - 1] == types[k + 1] && types[k + 1] is EuropeanNumber or ArabicNumber
                    || types[k] is EuropeanSeparator && types[k - 1] is EuropeanNumber && types[k + 1] is EuropeanNumber) types[k] = types[k + 1];

            // W5, W6: currency and percent signs beside a number belong to it; other separators are neutral.
            for (var k = 0; k < types.Length; k++)
            {
                var start = k;
                while (k < types.Length && types[k] is EuropeanTerminator) k++;
                var besideNumber = start > 0 && types[start - 1] is EuropeanNumber || k < types.Length && types[k] is EuropeanNumber;
                types[start..k].Fill(besideNumber ? EuropeanNumber : OtherNeutral);
                if (k < types.Length && types[k] is EuropeanSeparator or CommonSeparator) types[k] = OtherNeutral;
            }

            // W7: digits in left-to-right text need no reordering.
            strong = before;
            foreach (ref var type in types)
            {
                if (type is LeftToRight or RightToLeft) strong = type;
                if (type is EuropeanNumber && strong is LeftToRight) type = LeftToRight;
            }
        }

        /// <summary>Rule N0: brackets take the direction of what they enclose.</summary>
        void ResolvePairedBrackets()
        {
            var pairs = scratch.bracketPairs.AsSpan(0, FindBracketPairs());
            pairs.Sort(static (a, b) => a.Open.CompareTo(b.Open));
            foreach (var (open, close) in pairs)
            {
                if (FindDirection(types[(open + 1)..close]) is not { } direction) continue;
                if (direction != embedding) direction = FindLastStrong(types[..open]) ?? before;
                types[open] = types[close] = direction;
                SetFollowingMarks(open, direction);
                SetFollowingMarks(close, direction);
            }
        }

        /// <summary>The embedding direction where it occurs, else the other one where that does.</summary>
        BidiClass? FindDirection(ReadOnlySpan<BidiClass> enclosed)
        {
            BidiClass? found = null;
            foreach (var type in enclosed)
            {
                var strong = MapToStrongTypeForNeutrals(type);
                if (strong == embedding) return embedding;
                found ??= strong;
            }
            return found;
        }

        static BidiClass? FindLastStrong(ReadOnlySpan<BidiClass> types)
        {
            for (var k = types.Length - 1; k >= 0; k--)
                if (MapToStrongTypeForNeutrals(types[k]) is { } strong) return strong;
            return null;
        }

        /// <summary>Pairs up the brackets that are still neutral. Nested too deep, none of the sequence counts.</summary>
        int FindBracketPairs()
        {
            Span<(int Closing, int Open)> stack = stackalloc (int, int)[MaxPairingDepth];
            var (depth, count) = (0, 0);
            for (var k = 0; k < types.Length; k++)
            {
                if (types[k] is not OtherNeutral) continue;
                var codePoint = codePoints[indices[k]];
                switch (tables.GetPairedBracketType(codePoint))
                {
                    case BidiPairedBracketType.Open:
                        if (depth == stack.Length) return 0;
                        stack[depth++] = (CanonicalBracket(tables.GetPairedBracket(codePoint)), k);
                        break;
                    case BidiPairedBracketType.Close:
                        var match = depth - 1;
                        while (match >= 0 && stack[match].Closing != CanonicalBracket(codePoint)) match--;
                        if (match < 0) break;
                        scratch.bracketPairs[count++] = new(stack[match].Open, k);
                        depth = match;
                        break;
                }
            }
            return count;
        }

        /// <summary>Two closing angle brackets mean the same.</summary>
        static int CanonicalBracket(int codePoint) =>
            codePoint == UnicodeData.RightPointingAngleBracket ? UnicodeData.RightAngleBracket : codePoint;

        void SetFollowingMarks(int bracket, BidiClass direction)
        {
            for (var k = bracket + 1; k < types.Length && originalClasses[indices[k]] is NonspacingMark; k++) types[k] = direction;
        }

        /// <summary>Rules N1 and N2: neutral characters go with what stands on both sides, else with the embedding.</summary>
        void ResolveNeutralTypes()
        {
            for (var k = 0; k < types.Length; k++)
            {
                var start = k;
                while (k < types.Length && IsNeutralType(types[k])) k++;
                if (start == k) continue;

                var left = start > 0 ? MapToStrongTypeForNeutrals(types[start - 1]) : null;
                var right = k < types.Length ? MapToStrongTypeForNeutrals(types[k]) : null;
                var direction = (left ?? before) == (right ?? after) ? left ?? before : embedding;
                // The ends of isolates with no text beside them stay where they are.
                var hasTextBeside = left is not null || right is not null;
                foreach (ref var type in types[start..k])
                    if (hasTextBeside || !IsIsolateControl(type)) type = direction;
            }
        }
    }
}
