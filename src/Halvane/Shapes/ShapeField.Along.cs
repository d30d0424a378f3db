/*
 * Turns a point into the way travelled along a shape's outline, and gives the outline's full
 * length with it. Along unpacks the parameters that a kind uses and passes the point to the method
 * for that outline. Outlines given by corner points are walked edge by edge in AlongPoints, while
 * several symmetric ones measure the right half and have OnItsSide mirror it. ShareAlong and
 * AnglePast place a point on a single edge or around its ends.
 */
using System.Numerics;

namespace Halvane;

// Places along an outline, for dashes and ridges. An outline runs clockwise from its top centre; theta is the point's angle from there,
// between -π and π.
partial class ShapeField
{
    /// <summary>
    /// How far along the outline its nearest point is, and how long the outline is. The arguments are those of <see cref="Evaluate"/>.
    /// Polygons and polylines run through their vertices in order. A composite has no one outline: it gives -1 of 0.
    /// </summary>
    public static float Along(ShapeKind kind, Vector2 p, Vector2 half, Vector4 prm, float aux, float style, out float total)
    {
        var rounding = Rounding(aux, style);
        var core = Inset(half, rounding);
        var (radius, theta, size) = (Least(half), Bearing(p), Fit(core, new(prm.X, prm.Y)));
        var centred = p with { Y = p.Y + prm.Z * size };

        switch (kind)
        {
            case ShapeKind.RoundedRect: return AlongRoundedRect(p, half, prm, out total);
            case ShapeKind.Circle: return AlongCircle(theta, radius, out total);
            case ShapeKind.Ellipse: return AlongEllipse(p, half, out total);
            case ShapeKind.Capsule: return AlongCapsule(p, half, out total);
            case ShapeKind.Triangle: return AlongNgon(centred, Bearing(centred), size * HexagonReach, 3, 0, 0, rounding, out total);
            case ShapeKind.Pentagon: return AlongNgon(centred, Bearing(centred), size * PentagonReach, 5, 0, 0, rounding, out total);
            case ShapeKind.Hexagon: return AlongFlatTopped(p, size * HexagonReach, 6, rounding, out total);
            case ShapeKind.Octagon: return AlongFlatTopped(p, Least(core) * OctagonReach, 8, rounding, out total);
            case ShapeKind.Star:
                // A star uses prm.X and prm.Y for its corners, so its proportions come from prm.Z
                // and prm.W, and size and centred are computed anew.
                size = Fit(core, new(prm.Z, prm.W));
                centred = p with { Y = p.Y + (1 - prm.W) * size };
                var (tip, edge) = (FromAngle(MathF.PI / prm.X), FromAngle(MathF.PI / prm.Y));
                return AlongStar(
                    centred, Bearing(centred), size, size * (tip.X - edge.X * tip.Y / Math.Max(edge.Y, Tiny)), prm.X, rounding, out total);
            case ShapeKind.Pie: return AlongPie(p, theta, radius, prm.X, out total);
            case ShapeKind.Arc:
                var (middle, reach) = Band(radius, prm.Y);
                return AlongArc(p, theta, middle, reach, prm.X, style, out total);
            // A ring has two outlines and the point's distance from the centre picks one: with
            // radius 10 and prm.X 0.3 it is the circle of 10 or that of 7, each with its own
            // total.
            case ShapeKind.Ring: return AlongCircle(theta, p.Length() >= Band(radius, prm.X).Middle ? radius : radius * (1 - prm.X), out total);
            case ShapeKind.CutDisk: return AlongCutDisk(p, theta, radius, Clamp(radius * (2 * prm.X - 1), -radius, radius), out total);
            case ShapeKind.Parallelogram:
                var (width, shift) = Skewed(half, prm.X);
                var (left, right) = (new Vector2(shift - width, half.Y), new Vector2(shift + width, half.Y));
                // AlongQuad counts from the top left corner. Taking off width, half the top edge,
                // moves the zero to the middle of that edge, and Wrap brings negative places
                // around to the outline's end.
                return Wrap(AlongQuad(p, left, right, -left, -right, out total) - width, total);
            case ShapeKind.Trapezoid:
                var (bottom, top) = Tapered(half, prm.X);
                return Wrap(
                    AlongQuad(p, new(-top, half.Y), new(top, half.Y), new(bottom, -half.Y), new(-bottom, -half.Y), out total) - top, total);
            case ShapeKind.Rhombus: return AlongQuad(p, new(0, half.Y), new(half.X, 0), new(0, -half.Y), new(-half.X, 0), out total);
            case ShapeKind.Cross: return AlongCross(p, theta, new(radius, prm.X * radius), out total);
            // Has to precede the plain Polygon case: in AlongRow a closed outline without vertices
            // would make i % count divide by zero.
            case ShapeKind.Polygon when Nearest(prm.Y) < 3: return AlongCircle(theta, radius, out total);
            case ShapeKind.Polygon: return AlongRow(p, core, prm, closed: true, out total);
            case ShapeKind.Polyline: return AlongRow(p, Inset(half, prm.Z), prm, closed: false, out total);
            case ShapeKind.Composite:
                total = 0;
                return -1;
            default:
                var along = AlongHeart(ToUnitHeart(p, half, prm, out size), out total);
                total *= size;
                return along * size;
        }
    }

    /// <summary>The distance from p to the segment between a and b.</summary>
    public static float Segment(Vector2 p, Vector2 a, Vector2 b) => Vector2.Distance(p, a + (b - a) * ShareAlong(p, a, b));

    public static float Wrap(float a, float b) => b > 0 ? Mod(a, b) : 0;

    /// <summary>The radii go clockwise from the top left.</summary>
    public static float AlongRoundedRect(Vector2 p, Vector2 b, Vector4 r, out float total)
    {
        r = Vector4.Min(r, new(Least(b)));
        // Reordered to match the quadrants, which go clockwise from the top right: top right,
        // bottom right, bottom left, top left.
        ReadOnlySpan<float> radii = [r.Y, r.Z, r.W, r.X];
        var quadrant = p.X >= 0 ? p.Y >= 0 ? 0 : 1 : p.Y < 0 ? 2 : 3;
        var before = total = 0;
        for (var i = 0; i < radii.Length; i++)
        {
            if (i == quadrant) before = total;
            total += Quarter(radii[i]);
        }

        // From the middle of the top or the bottom edge to the middle of a side.
        var radius = radii[quadrant];
        var straight = b - new Vector2(radius);
        var q = Abs(p) - straight;
        var along = q is { X: > 0, Y: > 0 } ? straight.X + radius * Bearing(q)
            : q.X > q.Y ? Quarter(radius) - Math.Min(Math.Abs(p.Y), straight.Y)
            : Math.Min(Math.Abs(p.X), straight.X);
        // The value was measured from the middle of the top or bottom edge. In odd quadrants the
        // outline runs toward that middle, so there it is turned around.
        return before + (quadrant % 2 == 0 ? along : Quarter(radius) - along);

        // Two straights, b.X - corner and b.Y - corner, and an arc of π/2 · corner: with b (2, 1)
        // and corner 1 that is 1 + 0 + 1.571 = 2.571.
        float Quarter(float corner) => b.X + b.Y + (HalfPi - 2) * corner;
    }

    public static float AlongCapsule(Vector2 p, Vector2 b, out float total) => AlongRoundedRect(p, b, new(Least(b)), out total);

    public static float AlongEllipse(Vector2 p, Vector2 ab, out float total)
    {
        // Ramanujan's approximation.
        total = MathF.PI * (3 * (ab.X + ab.Y) - MathF.Sqrt((ab.X + 3 * ab.Y) * (3 * ab.X + ab.Y)));
        // Dividing by the half axes makes the ellipse a unit circle, so this is the angle that
        // AlongEllipseQuarter integrates over.
        var angle = Mod(Bearing(p / Max(ab, Tiny)), TwoPi);
        var quadrant = MathF.Floor(angle / HalfPi);
        var rest = angle - quadrant * HalfPi;
        // AlongEllipseQuarter starts at the top or, by symmetry, at the bottom, so odd quadrants
        // are counted back from their end: on a unit circle, 135° gives π - π/4 = 3π/4.
        return quadrant % 2 == 0
            ? total / 4 * quadrant + AlongEllipseQuarter(ab, rest)
            : total / 4 * (quadrant + 1) - AlongEllipseQuarter(ab, HalfPi - rest);
    }

    /// <summary>From the top to the angle f, by Simpson's rule.</summary>
    public static float AlongEllipseQuarter(Vector2 ab, float f)
    {
        // Four steps of f / 4 with the weights 1, 4, 2, 4, 1 over 3 give the factor f / 12. On a
        // unit circle the speeds are all 1, the sum is 12 and the result is f.
        return f / 12 * (Speed(0) + 4 * Speed(0.25f) + 2 * Speed(0.5f) + 4 * Speed(0.75f) + Speed(1));

        float Speed(float share) => (ab * FromAngle(f * share)).Length();
    }

    /// <summary>A regular polygon with its first corner at the angle phase, grown by round. The shift is added to the result.</summary>
    public static float AlongNgon(Vector2 p, float theta, float radius, float count, float phase, float shift, float round, out float total)
    {
        var sector = TwoPi / count;
        var index = MathF.Floor(Mod(theta - phase, TwoPi) / sector);
        var (from, to) = (radius * Heading(phase + index * sector), radius * Heading(phase + (index + 1) * sector));
        var side = 2 * radius * MathF.Sin(sector / 2);
        // One edge and the arc that growing puts at one corner, which turns by sector. A square of
        // side 2 grown by 1 has 2 + π/2 here and 8 + 2π in all.
        var period = side + sector * round;
        total = period * count;
        // Zero is the middle of the first corner's arc, so an edge begins half an arc later, at
        // sector / 2 · round. AnglePast is negative before the edge and positive after it, which
        // carries the place into the neighbouring arcs.
        return Wrap(period * index + side * ShareAlong(p, from, to) + (sector / 2 + AnglePast(p, from, to)) * round + shift, total);
    }

    /// <summary>With n points at the radius and the corners between them at inner, grown by round.</summary>
    public static float AlongStar(Vector2 p, float theta, float radius, float inner, float n, float round, out float total)
    {
        var sector = MathF.PI / n;
        var index = MathF.Floor(Mod(theta, TwoPi) / sector);
        var isInward = index % 2 == 0;
        var (from, to) = ((isInward ? radius : inner) * Heading(index * sector), (isInward ? inner : radius) * Heading((index + 1) * sector));
        var length = Math.Max(Vector2.Distance(from, to), 0.000001f);

        // Growing puts an arc around a convex corner, and eats into the edges at a concave one.
        var tipTurn = MathF.PI - 2 * MathF.Asin(Clamp(MathF.Sin(sector) * inner / length, -1, 1));
        // The turns at a tip and at an inner corner add up to 2 · sector, so a negative one here
        // means a concave corner. With n 5 and a tip turn of 144° it is 72° - 144° = -72°, and
        // trim is tan 36° · round.
        var innerTurn = 2 * sector - tipTurn;
        var (tipArc, innerArc, trim) = (tipTurn * round, Math.Max(innerTurn, 0) * round, MathF.Tan(-Math.Min(innerTurn, 0) / 2) * round);
        var straight = Math.Max(length - trim, 0.000001f);
        var period = tipArc + innerArc + 2 * straight;
        total = period * n;

        var start = MathF.Floor(index / 2) * period + tipArc / 2 + (isInward ? 0 : straight + innerArc);
        var past = AnglePast(p, from, to);
        var isAtTip = past < 0 == isInward;
        // An outward edge loses the trim at its start, so it is subtracted. An inward edge loses
        // it at its end, where the clamp to straight cuts it off.
        var onStraight = Clamp(ShareAlong(p, from, to) * length - (isInward ? 0 : trim), 0, straight);
        return Wrap(start + onStraight + (isAtTip || innerTurn > 0 ? past * round : 0), total);
    }

    /// <summary>A pie with the half aperture ap.</summary>
    public static float AlongPie(Vector2 p, float theta, float radius, float ap, out float total)
    {
        total = 2 * radius * (ap + 1);
        // The distance from the centre of the nearest place on the right edge. The outline runs
        // inward there, hence radius - outward below, and the centre lies at half the total.
        var outward = Clamp(Vector2.Dot(Right(p), Heading(ap)), 0, radius);
        var isOnArc = Math.Abs(theta) <= ap && Math.Abs(p.Length() - radius) <= Vector2.Distance(Right(p), outward * Heading(ap));
        return OnItsSide(theta, isOnArc ? Math.Abs(theta) * radius : radius * ap + radius - outward, total);
    }

    public static float AlongArc(Vector2 p, float theta, float ra, float rb, float ap, float cap, out float total)
    {
        // Has to come first, as the total and the test against theta use the changed aperture.
        if (cap > 1.5f) ap = CappedAperture(ap, ra, rb, cap);
        var (outer, inner, end) = (ra + rb, Math.Max(ra - rb, 0), (cap > 0.5f ? 2 : MathF.PI) * rb);
        total = 2 * end + 2 * ap * (outer + inner);
        // The outer edge is measured on the right and mirrored. The inner one is run through from
        // ap to -ap, so the signed theta serves without mirroring, and 0 gives half the total.
        if (Math.Abs(theta) <= ap)
            return p.Length() >= ra ? OnItsSide(theta, outer * Math.Abs(theta), total) : end + outer * ap + inner * (ap - theta);

        var (outward, fromEnd) = (Heading(ap), Right(p) - ra * Heading(ap));
        // Grows from 0 at the outer edge to the whole end at the inner one, straight across a flat
        // end or by the angle around a round one.
        var onEnd = cap > 0.5f
            ? Clamp(rb - Vector2.Dot(fromEnd, outward), 0, 2 * rb)
            : rb * Clamp(MathF.Atan2(Wedge(fromEnd, outward), Vector2.Dot(fromEnd, outward)), 0, MathF.PI);
        return OnItsSide(theta, outer * ap + onEnd, total);
    }

    public static float AlongCutDisk(Vector2 p, float theta, float radius, float h, out float total)
    {
        var chord = HalfChord(radius, h);
        var aperture = MathF.Atan2(chord, h);
        total = 2 * chord + 2 * radius * aperture;
        var isOnArc = Math.Abs(theta) <= aperture && Math.Abs(p.Length() - radius) <= Segment(p, new(-chord, h), new(chord, h));
        // The chord is run through from right to left, so its middle lies at half the total.
        return isOnArc ? OnItsSide(theta, Math.Abs(theta) * radius, total) : aperture * radius + chord - Clamp(p.X, -chord, chord);
    }

    public static float AlongQuad(Vector2 p, Vector2 a, Vector2 b, Vector2 c, Vector2 d, out float total) =>
        AlongPoints(p, [a, b, c, d, a], out total);

    /// <summary>Its arms reach b.X and are 2·b.Y thick.</summary>
    public static float AlongCross(Vector2 p, float theta, Vector2 b, out float total)
    {
        // The thickness cancels out: eight sides of b.X - b.Y and four ends of 2 · b.Y make 8 ·
        // b.X.
        total = 8 * b.X;
        var (q, side) = (ToRightArm(p), b.X - b.Y);
        var fromInnerCorner = Segment(q, new(b.Y), b) <= Segment(q, b, b with { Y = 0 })
            ? Clamp(q.X - b.Y, 0, side)
            : side + Clamp(b.Y - q.Y, 0, b.Y);
        var octant = MathF.Floor(Mod(theta, TwoPi) / (MathF.PI / 4));
        // An octant holds b.X of outline, and even ones run toward the inner corner. With b (10,
        // 2) the corner at (2, 10) is 8 from the inner corner, so it lies at 10 - 8 = 2.
        return b.X * octant + (octant % 2 == 0 ? b.X - fromInnerCorner : fromInnerCorner);
    }

    /// <summary>The way along the unit heart, from its notch.</summary>
    public static float AlongHeart(Vector2 p, out float total)
    {
        total = 2 * (MathF.PI + 2) * Lobe;
        var q = Right(p);
        // Beyond this line is the lobe's arc around (0.25, 0.75), run through clockwise from the
        // notch at 135°.
        if (q.X + q.Y > 1)
            return OnItsSide(p.X, Lobe * Clamp(0.75f * MathF.PI - MathF.Atan2(q.Y - 0.75f, q.X - 0.25f), 0, MathF.PI), total);
        var lobeEnd = new Vector2(0.5f);
        var isAtNotch = Vector2.Distance(q, Vector2.UnitY) < Segment(q, lobeEnd, default);
        return OnItsSide(p.X, isAtNotch ? 0 : Lobe * (MathF.PI + 2 * ShareAlong(q, lobeEnd, default)), total);
    }

    static float AlongCircle(float theta, float radius, out float total)
    {
        total = TwoPi * radius;
        return radius * Mod(theta, TwoPi);
    }

    static float AlongFlatTopped(Vector2 p, float radius, int count, float round, out float total)
    {
        var halfSector = MathF.PI / count;
        // The phase turns the first corner left by half a sector, which lays an edge on top. The
        // shift takes off half that corner's arc and half an edge, so that zero is the edge's
        // middle.
        return AlongNgon(
            p, Bearing(p), radius, count, -halfSector, -(round * halfSector + radius * MathF.Sin(halfSector)), round, out total);
    }

    static float AlongRow(Vector2 p, Vector2 half, Vector4 prm, bool closed, out float total)
    {
        var row = Row(prm.X);
        var count = Math.Clamp(Nearest(prm.Y), 0, ShapeVertexAtlas.MaxVertices);
        // A closed row has one point more, which i % count makes the first vertex again. An open
        // row without vertices skips the loop, and AlongPoints then gives 0 of 0.
        Span<Vector2> points = stackalloc Vector2[closed ? count + 1 : count];
        for (var i = 0; i < points.Length; i++) points[i] = Vertex(row, i % count, half);
        return AlongPoints(p, points, out total);
    }

    /// <summary>Of edges that are equally near, the first counts.</summary>
    static float AlongPoints(Vector2 p, ReadOnlySpan<Vector2> points, out float total)
    {
        var (along, nearest) = (total = 0, float.MaxValue);
        for (var i = 1; i < points.Length; i++)
        {
            var (from, to) = (points[i - 1], points[i]);
            var (length, distance) = (Vector2.Distance(from, to), Segment(p, from, to));
            if (distance < nearest) (along, nearest) = (total + length * ShareAlong(p, from, to), distance);
            total += length;
        }
        return along;
    }

    /// <summary>For outlines whose left half mirrors the right one.</summary>
    static float OnItsSide(float side, float alongRight, float total) => side < 0 ? total - alongRight : alongRight;

    /// <summary>
    /// With X as the first argument 0 points up and angles grow clockwise: (1, 0) gives π/2.
    /// </summary>
    static float Bearing(Vector2 p) => MathF.Atan2(p.X, p.Y);

    /// <summary>
    /// 0 at a and 1 at b. The least divisor makes it 0 when both are one point.
    /// </summary>
    static float ShareAlong(Vector2 p, Vector2 a, Vector2 b) =>
        Clamp(Vector2.Dot(p - a, b - a) / Math.Max(Vector2.DistanceSquared(a, b), 1e-12f), 0, 1);

    /// <summary>How far p has come around an end of the segment: negative at its start, and 0 beside it.</summary>
    static float AnglePast(Vector2 p, Vector2 a, Vector2 b)
    {
        var share = ShareAlong(p, a, b);
        if (share is > 0 and < 1) return 0;
        var (direction, fromEnd) = (Direction(b - a), p - (share > 0 ? b : a));
        // 0 straight out from the edge and up to π/2 either way along it. The absolute value makes
        // both sides of the line count alike.
        return MathF.Atan2(Vector2.Dot(direction, fromEnd), Math.Abs(Wedge(direction, fromEnd)));
    }
}
