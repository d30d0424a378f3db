namespace Halvane;

/// <summary>Turns a glyph's bitmap into an outline of straight lines, counter-clockwise around what is filled.</summary>
unsafe ref struct PixelContourTracer
{
    const int LineType = 2;

    readonly int stride;
    // Up to two edges leave a corner: two where pixels touch only there.
    readonly int[] first, second, ends;
    readonly bool[] used;
    int edgeCount;

    float* curves;
    int* types;
    int curveCount, maxCurves;
    float unitsPerPixel, originX, originY;

    PixelContourTracer(int width, int rows)
    {
        stride = width + 1;
        first = new int[stride * (rows + 1)];
        second = new int[first.Length];
        first.AsSpan().Fill(-1);
        second.AsSpan().Fill(-1);
        ends = new int[width * rows * 4];
        used = new bool[ends.Length];
    }

    /// <summary>
    /// Writes curves and contour ends as the decomposition of an outline does, with the bitmap's lower left corner at the origin. Returns
    /// the number of curves, -2 when they don't fit, -3 when the contours don't.
    /// </summary>
    public static int Trace(
        byte* bits, int width, int rows, int pitch, int pixelMode, float* curves, int* types, int maxCurves, float unitsPerPixel,
        float originX, float originY, int* contours, out int contourCount, int maxContours)
    {
        contourCount = 0;
        if (bits is null || width < 1 || rows < 1) return 0;
        var tracer = new PixelContourTracer(width, rows)
        {
            curves = curves, types = types, maxCurves = maxCurves, unitsPerPixel = unitsPerPixel, originX = originX, originY = originY,
        };
        bool Inside(int x, int y) => PixelContourTracer.Inside(bits, width, rows, pitch, pixelMode, x, y);
        for (var y = 0; y < rows; y++)
            for (var x = 0; x < width; x++)
            {
                if (!Inside(x, y)) continue;
                var corner = y * tracer.stride + x;
                var above = corner + tracer.stride;
                if (!Inside(x, y - 1)) tracer.AddEdge(corner, corner + 1);
                if (!Inside(x + 1, y)) tracer.AddEdge(corner + 1, above + 1);
                if (!Inside(x, y + 1)) tracer.AddEdge(above + 1, above);
                if (!Inside(x - 1, y)) tracer.AddEdge(above, corner);
            }

        for (var vertex = 0; vertex < tracer.first.Length; vertex++)
            while (tracer.HasUnusedEdge(vertex))
            {
                if (!tracer.TraceContour(vertex)) return -2;
                if (contourCount == maxContours) return -3;
                contours[contourCount++] = tracer.curveCount - 1;
            }
        return tracer.curveCount;
    }

    /// <summary>Whether a pixel is on; the row 0 is the lowest, the last in memory.</summary>
    static bool Inside(byte* bits, int width, int rows, int pitch, int pixelMode, int x, int y)
    {
        if ((uint)x >= (uint)width || (uint)y >= (uint)rows) return false;
        var row = bits + (nint)(rows - 1 - y) * pitch;
        return pixelMode == FT.PIXEL_MODE_MONO ? (row[x >> 3] >> (7 - (x & 7)) & 1) != 0 : row[x] >= 128;
    }

    void AddEdge(int from, int to)
    {
        if (first[from] < 0) first[from] = edgeCount;
        else second[from] = edgeCount;
        ends[edgeCount++] = to;
    }

    readonly bool IsUnused(int edge) => edge >= 0 && !used[edge];
    readonly bool HasUnusedEdge(int vertex) => IsUnused(first[vertex]) || IsUnused(second[vertex]);

    bool TraceContour(int start)
    {
        var (from, current, direction) = (start, start, 0);
        do
        {
            var edge = TakeEdge(current, direction);
            used[edge] = true;
            var turned = ends[edge] - current;
            if (turned != direction && direction != 0)
            {
                if (!EmitLine(from, current)) return false;
                from = current;
            }
            (current, direction) = (ends[edge], turned);
        } while (current != start);
        return EmitLine(from, start);
    }

    /// <summary>Where pixels touch at a corner, a contour turns left and so stays with its own pixel.</summary>
    readonly int TakeEdge(int vertex, int direction)
    {
        var (one, other) = (first[vertex], second[vertex]);
        if (!IsUnused(one)) return other;
        if (!IsUnused(other)) return one;
        return ends[one] - vertex == TurnLeft(direction) ? one : other;
    }

    /// <summary>A direction is the step from corner to corner: 1 to the right, one row's length up.</summary>
    readonly int TurnLeft(int direction) => direction == 1 ? stride : direction == stride ? -1 : direction == -1 ? -stride : direction == -stride ? 1 : 0;

    bool EmitLine(int from, int to)
    {
        if (curveCount == maxCurves) return false;
        var (x0, y0) = (from % stride * unitsPerPixel + originX, from / stride * unitsPerPixel + originY);
        var (x2, y2) = (to % stride * unitsPerPixel + originX, to / stride * unitsPerPixel + originY);
        var curve = curves + curveCount * 8;
        (curve[0], curve[1], curve[2], curve[3]) = (x0, y0, (x0 + x2) / 2, (y0 + y2) / 2);
        (curve[4], curve[5], curve[6], curve[7]) = (x2, y2, 0, 0);
        types[curveCount++] = LineType;
        return true;
    }
}
