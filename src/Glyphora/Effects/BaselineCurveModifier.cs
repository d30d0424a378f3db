using System.Numerics;

namespace Halvane;

/// <summary>
/// Bends the baseline of its ranges: each glyph is moved onto a curve and turned along it, and the layout stays what it is. Where ranges of
/// one kind overlap, the one that is applied last decides.
/// </summary>
/// <typeparam name="TShape">What a range's parameters say.</typeparam>
/// <typeparam name="TLine">The curve of one of its lines.</typeparam>
public abstract class BaselineCurveModifier<TShape, TLine> : PooledAttributeModifier<int> where TShape : struct where TLine : struct
{
    protected abstract TShape ResolveShape(in RangeApplyContext context);

    /// <summary>False leaves the range straight.</summary>
    protected abstract bool Bends(in TShape shape);

    /// <summary>Before each mesh.</summary>
    protected virtual void BeginPrepare() { }

    /// <summary>Before the lines of a range. False passes it over.</summary>
    protected abstract bool BeginRange(in TShape shape, in BaselineExtent extent);

    protected abstract TLine AddLine(float top);

    /// <summary>Where the middle of a glyph's baseline goes, and the direction of the curve there.</summary>
    protected abstract (Vector2 Position, Vector2 Tangent) Place(in TLine line, float x, float baselineY);

    private protected sealed override AttributeChannel CreateChannel() => new Channel();

    /// <summary>The last range is gone, and with it what was measured.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        BeginPrepare();
    }

    protected override void OnApply(in RangeApplyContext context) =>
        ((Channel)SharedChannel!).rides.Add((this, context.Segment.Range, ResolveShape(context)));

    /// <summary>The attribute holds the number of a code point's placement plus 1.</summary>
    sealed class Channel : AttributeChannel<int>
    {
        public readonly List<(BaselineCurveModifier<TShape, TLine> Owner, TextRange Range, TShape Shape)> rides = [];
        readonly List<(BaselineCurveModifier<TShape, TLine> Owner, TLine Line)> placements = [];

        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            rides.Clear();
            Listen(glyphora!.BeforeGenerateMesh, Prepare);
            Listen(generator.onGlyph, OnGlyph);
        }

        protected override void OnBeginCycle() => rides.Clear();

        void Prepare()
        {
            var placed = attribute.WritableSpan();
            placed.Clear();
            placements.Clear();
            foreach (var ride in rides) ride.Owner.BeginPrepare();
            foreach (var (owner, range, shape) in rides)
            {
                var end = Math.Min(range.End, placed.Length);
                if (range.start >= end) continue;
                if (owner.Bends(shape)) Bend(owner, shape, RangeGeometry.CollectEntries(glyphora!, range.start, end), placed);
                else placed[range.start..end].Clear();
            }
        }

        void Bend(BaselineCurveModifier<TShape, TLine> owner, in TShape shape, ReadOnlySpan<LineRangeEntry> pieces, Span<int> placed)
        {
            if (pieces.IsEmpty || Extent(pieces) is not { Width: > 0 } extent || !owner.BeginRange(shape, extent)) return;
            var line = -1;
            foreach (var piece in pieces)
            {
                if (piece.LineIndex != line) placements.Add((owner, owner.AddLine(-piece.MinY)));
                line = piece.LineIndex;
                foreach (ref readonly var glyph in glyphora!.ResultGlyphs[piece.FirstGlyphIndex..(piece.LastGlyphIndex + 1)])
                    if (glyph.cluster < placed.Length) placed[glyph.cluster] = placements.Count;
            }
        }

        BaselineExtent Extent(ReadOnlySpan<LineRangeEntry> pieces)
        {
            var (min, max) = (Vector2.PositiveInfinity, Vector2.NegativeInfinity);
            foreach (var piece in pieces)
                (min, max) = (Vector2.Min(min, new(piece.MinX, -piece.MinY)), Vector2.Max(max, new(piece.MaxX, -piece.MinY)));
            ref readonly var line = ref buffers!.lines[pieces[0].LineIndex];
            return new(min.X, max.X, min.Y, max.Y, -glyphora!.ResultGlyphs[pieces[0].FirstGlyphIndex].y, line.alignment, line.IsRtl);
        }

        void OnGlyph()
        {
            if (CurrentValue == 0) return;
            var generator = Generator;
            var (owner, line) = placements[CurrentValue - 1];
            var quad = generator.Vertices.AsSpan(generator.faceBaseIdx, 4);
            var origin = new Vector2(generator.offsetX, generator.offsetY);
            var pivot = new Vector2((quad[0].X + quad[2].X) / 2, generator.baselineY);
            var (position, tangent) = owner.Place(line, pivot.X - origin.X, pivot.Y - origin.Y);
            // Pieces of a line bend with it, so that they still meet.
            var bends = generator.isVirtualGlyph && generator.currentPositionedIndex < 0;
            foreach (ref var vertex in quad)
            {
                if (bends) (position, tangent) = owner.Place(line, (pivot.X = vertex.X) - origin.X, pivot.Y - origin.Y);
                var normal = new Vector2(-tangent.Y, tangent.X);
                vertex = new(origin + position + tangent * (vertex.X - pivot.X) + normal * (vertex.Y - pivot.Y), vertex.Z);
            }
        }
    }
}
