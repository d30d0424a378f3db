/*
 * Turns the bidi classes of one paragraph into levels, by rules of UAX #9. Resolve takes four
 * steps that change the shared classes and levels in place: explicit codes set a first level for
 * each character, runs of equal level are chained across isolates and handed to SequenceResolver,
 * the classes it writes back raise the levels, and trailing white space is reset last. The scratch
 * arrays are reused, so paragraphs must be resolved one after another.
 */
using static Halvane.BidiClass;

namespace Halvane;

partial class GlyphoraBidiBurst
{
    record struct EmbeddingState(byte Level, BidiClass? Override, bool IsIsolate);

    /// <summary>The levels of one paragraph; all places count from its start.</summary>
    ref struct ParagraphResolver(ReadOnlySpan<int> codePoints, UnicodeTables tables, BidiScratch scratch, Span<byte> levels, BidiParagraph paragraph)
    {
        readonly ReadOnlySpan<int> codePoints = codePoints.Slice(paragraph.startIndex, paragraph.Length);
        readonly Span<BidiClass> classes = scratch.bidiClasses.AsSpan(paragraph.startIndex, paragraph.Length);
        readonly ReadOnlySpan<BidiClass> originalClasses = scratch.originalClasses.AsSpan(paragraph.startIndex, paragraph.Length);
        readonly Span<byte> levels = levels.Slice(paragraph.startIndex, paragraph.Length);
        readonly byte baseLevel = paragraph.baseLevel;

        public readonly void Resolve()
        {
            ResolveExplicitLevels();
            ResolveIsolatingRunSequences();
            ResolveImplicitLevels();
            ApplyLineBreakRuleL1();
        }

        /// <summary>Rules X1 to X9.</summary>
        readonly void ResolveExplicitLevels()
        {
            Span<EmbeddingState> stack = stackalloc EmbeddingState[EmbeddingStackSize];
            stack[0] = new(baseLevel, null, false);
            var top = 0;
            var (overflowIsolates, overflowEmbeddings) = (0, 0);

            for (var i = 0; i < classes.Length; i++)
            {
                var type = classes[i];
                // Set before the switch, so an isolate initiator gets the level outside it; the
                // two pop codes set theirs again after closing.
                levels[i] = stack[top].Level;
                switch (type)
                {
                    case LeftToRightEmbedding or LeftToRightOverride or RightToLeftEmbedding or RightToLeftOverride:
                        // As boundary neutrals, the embedding codes drop out of the runs and
                        // sequences built later.
                        classes[i] = BoundaryNeutral;
                        // Inside an isolate that overflowed, embeddings aren't counted, and the
                        // pop codes for them are ignored in the same way.
                        if (overflowIsolates > 0) break;
                        var isRightToLeft = type is RightToLeftEmbedding or RightToLeftOverride;
                        BidiClass? forced = type is LeftToRightOverride ? LeftToRight : type is RightToLeftOverride ? RightToLeft : null;
                        if (overflowEmbeddings > 0 || !TryPush(stack, ref top, isRightToLeft, forced, isIsolate: false)) overflowEmbeddings++;
                        break;

                    case PopDirectionalFormat:
                        classes[i] = BoundaryNeutral;
                        if (overflowIsolates > 0) break;
                        if (overflowEmbeddings > 0) overflowEmbeddings--;
                        else if (top > 0 && !stack[top].IsIsolate) top--;
                        levels[i] = stack[top].Level;
                        break;

                    case LeftToRightIsolate or RightToLeftIsolate or FirstStrongIsolate:
                        // Past the depth limit the direction doesn't matter, and isn't looked for.
                        if (overflowIsolates > 0 || !TryPush(stack, ref top, OpensRightToLeft(type, i), null, isIsolate: true)) overflowIsolates++;
                        break;

                    case PopDirectionalIsolate:
                        if (overflowIsolates > 0) overflowIsolates--;
                        else if (FindIsolate(stack, top) is > 0 and var isolate)
                        {
                            // Embeddings left open inside the isolate go with it: with the isolate
                            // at 1 and an embedding at 2, top falls to 0.
                            top = isolate - 1;
                            overflowEmbeddings = 0;
                        }
                        levels[i] = stack[top].Level;
                        break;

                    case not (BoundaryNeutral or ParagraphSeparator or SegmentSeparator) when stack[top].Override is { } direction:
                        classes[i] = direction;
                        break;
                }
            }
        }

        static bool TryPush(Span<EmbeddingState> stack, ref int top, bool isRightToLeft, BidiClass? forced, bool isIsolate)
        {
            var current = stack[top].Level;
            // The next odd level for right-to-left, the next even one for left-to-right: from 0
            // they are 1 and 2, from 1 they are 3 and 2. From 124 only 125 is left. On failure the
            // stack stays as it was and the caller counts the overflow.
            var level = isRightToLeft ? current + 1 | 1 : (current | 1) + 1;
            if (level > MaxExplicitLevel || top + 1 == stack.Length) return false;
            stack[++top] = new((byte)level, forced, isIsolate);
            return true;
        }

        static int FindIsolate(ReadOnlySpan<EmbeddingState> stack, int top)
        {
            while (top > 0 && !stack[top].IsIsolate) top--;
            return top;
        }

        /// <summary>
        /// A FirstStrongIsolate with no strong character before its end opens left-to-right.
        /// </summary>
        readonly bool OpensRightToLeft(BidiClass type, int index) => type is RightToLeftIsolate
            || type is FirstStrongIsolate && FindFirstStrong(originalClasses[(index + 1)..], insideIsolate: true) is RightToLeft;

        /// <summary>Rule X10: level runs, with those around an isolate joined into one sequence.</summary>
        readonly void ResolveIsolatingRunSequences()
        {
            // Done before the loop, since resolving a sequence may overwrite the classes of
            // isolate initiators and their ends.
            MatchIsolates();
            var runCount = BuildLevelRuns();
            var runs = scratch.levelRuns.AsSpan(0, runCount);
            for (var r = 0; r < runs.Length; r++)
            {
                // A run that begins with the end of an earlier isolate was already taken into the
                // sequence of that isolate's initiator.
                if (scratch.pdiToIsolate[runs[r].Start] >= 0) continue;

                var length = 0;
                var last = r;
                while (true)
                {
                    for (var i = runs[last].Start; i <= runs[last].End; i++)
                        if (classes[i] is not BoundaryNeutral) scratch.sequenceIndices[length++] = i;
                    // A run that ends with a matched initiator goes on in the run that holds the
                    // isolate's end. That one lies further on, so the loop ends.
                    if (scratch.isolateToPdi[runs[last].End] is not (>= 0 and var pdi)) break;
                    last = scratch.runIndexByPosition[pdi];
                }

                var (start, end) = (runs[r].Start, runs[last].End);
                var levelBefore = r > 0 ? runs[r - 1].Level : baseLevel;
                var levelAfter = IsIsolateInitiator(classes[end]) ? levels[end]
                    : last + 1 < runs.Length && classes[runs[last + 1].Start] is not ParagraphSeparator ? runs[last + 1].Level
                    : baseLevel;
                // Where levels meet, the higher one gives the direction: a run at level 0 after
                // one at level 1 has before set to right-to-left, and so has a run at level 1
                // after one at level 0.
                var sequence = new SequenceResolver(codePoints, tables, scratch, originalClasses, scratch.sequenceIndices.AsSpan(0, length),
                    scratch.sequenceClasses.AsSpan(0, length), embedding: GetStrongTypeFromLevel(runs[r].Level),
                    before: GetStrongTypeFromLevel(Math.Max(runs[r].Level, levelBefore)),
                    after: GetStrongTypeFromLevel(Math.Max(levels[end], levelAfter)));
                sequence.Resolve(classes);
            }
        }

        readonly void MatchIsolates()
        {
            var (isolateToPdi, pdiToIsolate, open) = (scratch.isolateToPdi, scratch.pdiToIsolate, scratch.isolateStack);
            var depth = 0;
            for (var i = 0; i < classes.Length; i++)
            {
                // Cleared here, as the scratch may hold the matches of an earlier paragraph; -1
                // stays where no partner is found.
                isolateToPdi[i] = pdiToIsolate[i] = -1;
                if (IsIsolateInitiator(classes[i])) open[depth++] = i;
                else if (classes[i] is PopDirectionalIsolate && depth > 0)
                {
                    pdiToIsolate[i] = open[--depth];
                    isolateToPdi[open[depth]] = i;
                }
            }
        }

        readonly int BuildLevelRuns()
        {
            var runs = scratch.levelRuns;
            var count = 0;
            for (var i = 0; i < classes.Length; i++)
            {
                // Boundary neutrals neither start nor split a run: levels 0, 0, 1, 1, 0 make three
                // runs, and a boundary neutral among them changes nothing.
                if (classes[i] is BoundaryNeutral) continue;
                if (count > 0 && runs[count - 1].Level == levels[i]) runs[count - 1].End = i;
                else runs[count++] = new(i, i, levels[i]);
                scratch.runIndexByPosition[i] = count - 1;
            }
            return count;
        }

        /// <summary>Rules I1 and I2.</summary>
        readonly void ResolveImplicitLevels()
        {
            // Left-to-right ends up even, right-to-left odd, and numbers on the next even level: a
            // number at level 0 or 1 goes to 2. European numbers in left-to-right text were turned
            // into LeftToRight before, so at level 0 they stay.
            for (var i = 0; i < classes.Length; i++)
                levels[i] += ((levels[i] & 1) == 0, classes[i]) switch
                {
                    (true, RightToLeft or ArabicLetter) => 1,
                    (true, EuropeanNumber or ArabicNumber) => 2,
                    (false, LeftToRight or EuropeanNumber or ArabicNumber) => 1,
                    _ => 0,
                };
        }

        /// <summary>Separators, and the white space before them or at the end, take the paragraph's level.</summary>
        readonly void ApplyLineBreakRuleL1()
        {
            // Walks backwards from the paragraph's end, which counts as a separator does. The
            // original classes are read, since white space may have taken a strong class by now.
            var isTrailing = true;
            for (var i = classes.Length - 1; i >= 0; i--)
            {
                var type = originalClasses[i];
                isTrailing = type is ParagraphSeparator or SegmentSeparator || isTrailing && type.IsL1Trailing();
                if (isTrailing) levels[i] = baseLevel;
            }
        }
    }
}
