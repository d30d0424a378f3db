/*
 * Measures the rectangles, in mesh coordinates, that paint is fitted to: the whole text, a range,
 * a line or one glyph's ink. Reset must run before each mesh, as it sets the text and drops the
 * cached lines. Block and LineOf share those lines, while Of measures its range anew.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// The rectangles of a text's mesh that gradients and textures are spread over. Its lines are measured when first asked for.
/// </summary>
sealed class PaintFrames
{
    static readonly Rect Unit = new(0, 0, 1, 1);

    /// <summary>
    /// Of overwrites scratch on each call, so its list must not be kept.
    /// </summary>
    readonly List<Rect> lines = [], scratch = [];
    GlyphoraBase text = null!;
    bool areLinesKnown;

    /// <summary>Glyphs come line by line, so the last answer is the best guess.</summary>
    int lineCursor;

    public Rect Block => Union(Lines);

    List<Rect> Lines
    {
        get
        {
            if (!areLinesKnown) Measure(new(0, text.Buffers!.codepoints.count), lines);
            areLinesKnown = true;
            return lines;
        }
    }

    /// <summary>Before each mesh.</summary>
    public void Reset(GlyphoraBase owner) => (text, areLinesKnown, lineCursor) = (owner, false, 0);

    public Rect Of(TextRange range) => Union(Measure(range, scratch));

    public Rect LineOf(GlyphoraMeshGenerator generator, int faceBaseIdx)
    {
        var y = (generator.Vertices[faceBaseIdx].Y + generator.Vertices[faceBaseIdx + 1].Y) / 2;
        // Starts at the last hit and wraps round: with three lines and the cursor at 2, it tries
        // 2, 0, 1.
        for (var i = 0; i < Lines.Count; i++)
        {
            var index = (lineCursor + i) % lines.Count;
            if (lines[index].YMin <= y && y <= lines[index].YMax) return lines[lineCursor = index];
        }
        // A face whose middle lies in no line gets the first one.
        return lines is [var first, ..] ? first : Unit;
    }

    /// <summary>What a face draws, without the room around it.</summary>
    public static Rect InkOf(GlyphoraMeshGenerator generator, int faceBaseIdx)
    {
        var quad = generator.Vertices.AsSpan(faceBaseIdx, 4);
        var (origin, size) = (new Vector2(quad[0].X, quad[0].Y), new Vector2(quad[2].X - quad[0].X, quad[1].Y - quad[0].Y));
        Vector2 from, to;
        if (generator.TryGetColorFaceField(faceBaseIdx, out var field))
        {
            from = new(field.padFracX, field.padFracY);
            to = Vector2.One - from;
        }
        else
        {
            // Finds where UV 0 and the far edge (aspect, 1) fall as fractions of the quad. If V
            // runs from -0.25 to 1.25, the extent is 1.5 and the ink spans about 0.17 to 0.83 of
            // the height.
            var uvs = generator.Uvs0.AsSpan(faceBaseIdx, 4);
            var (start, extent) =
                (new Vector2(uvs[0].X, uvs[0].Y), new Vector2(NonZero(uvs[2].X - uvs[0].X), NonZero(uvs[1].Y - uvs[0].Y)));
            (from, to) = (-start / extent, (new Vector2(DeformFieldTable.AspectOf(generator.Uvs1[faceBaseIdx].X), 1) - start) / extent);
        }
        (from, to) = (origin + size * from, origin + size * to);
        return Rect.FromMinMax(Vector2.Min(from, to), Vector2.Max(from, to));

        // Keeps a flat quad from dividing by zero.
        static float NonZero(float length) => Math.Abs(length) < 1e-6f ? 1 : length;
    }

    /// <summary>One rectangle for each line, however often the direction changes in it.</summary>
    List<Rect> Measure(TextRange range, List<Rect> results)
    {
        results.Clear();
        var (box, line) = (text.MeshGenerator!.rectOffset, -1);
        foreach (var piece in RangeGeometry.CollectEntries(text, range.start, range.End))
        {
            // Pieces count Y down from the box's top, the mesh counts up: with YMax 100, a piece
            // from 10 to 30 covers 70 to 90.
            var rect = new Rect(box.XMin + piece.MinX, box.YMax - piece.MaxY, piece.MaxX - piece.MinX, piece.MaxY - piece.MinY);
            // Merges only neighbouring pieces, so those of a line must come in succession.
            if (piece.LineIndex == line) results[^1] = results[^1].Including(rect);
            else results.Add(rect);
            line = piece.LineIndex;
        }
        return results;
    }

    static Rect Union(List<Rect> rects)
    {
        // Starts from the first rectangle, because the unit square would stretch the result; it
        // serves only an empty list.
        var all = rects is [var first, ..] ? first : Unit;
        foreach (var rect in rects) all = all.Including(rect);
        return all;
    }
}
