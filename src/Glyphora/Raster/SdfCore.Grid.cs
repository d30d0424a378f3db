using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvane;

// For each texel the way to the nearest point of the outline. Each of its four numbers has a plane of its own, so that a row is worked on several
// texels at a time.
static unsafe partial class SdfCore
{
    const float FarDistance = 1e20f;

    /// <summary>How many texels are worked on at a time. The last ones of a row may lie beyond the band.</summary>
    public static int Lanes => Vector<float>.Count;

    /// <summary>A texel's way to the nearest point of the outline, in texels, and what that point is.</summary>
    public struct VectorCell
    {
        public float vx, vy;
        /// <summary>The curve's parameter and segment there; or the curve's direction.</summary>
        public float u, w;

        public readonly float LengthSquared => vx * vx + vy * vy;
    }

    /// <summary>The cells of a row, from its first texel on.</summary>
    public readonly struct VectorRow(float* start, int stride)
    {
        public readonly float* vx = start, vy = start + stride, u = start + 2 * stride, w = start + 3 * stride;

        public VectorCell this[int x]
        {
            [MethodImpl(MethodImplOptions.AggressiveInlining)]
            get => new() { vx = vx[x], vy = vy[x], u = u[x], w = w[x] };
            [MethodImpl(MethodImplOptions.AggressiveInlining)]
            set => (vx[x], vy[x], u[x], w[x]) = (value.vx, value.vy, value.u, value.w);
        }
    }

    /// <summary>The cells of a tile, with a border all round that stays far away: it saves the edges a case of their own.</summary>
    public readonly struct VectorGrid(byte* memory, int tileSize)
    {
        readonly int stride = Stride(tileSize);

        public static int Bytes(int tileSize) => checked((tileSize + 2) * 4 * Stride(tileSize) * sizeof(float));
        static int Stride(int tileSize) => tileSize + 2 * (Lanes + 1);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public VectorRow Row(int y) => new((float*)memory + (y + 1) * 4 * stride + Lanes + 1, stride);
    }

    public static void ResetVectors(VectorGrid grid, in Band band)
    {
        var far = new Vector<float>(FarDistance);
        for (var y = band.YMin - 1; y <= band.YMax + 1; y++)
        {
            var row = grid.Row(y);
            for (var x = band.XMin - 1; x <= band.XMax + 1; x += Lanes) new VectorCells(far, far, default, default).Store(row, x);
        }
    }

    /// <summary>
    /// Spreads the nearest points over the band: on the way up and again on the way down, each texel takes a point from the row before, then from
    /// both sides, when it is nearer than its own.
    /// </summary>
    public static void PropagateVectors(VectorGrid grid, in Band band)
    {
        for (var y = band.YMin; y <= band.YMax; y++) SpreadInto(grid.Row(y), grid.Row(y - 1), -1, band);
        for (var y = band.YMax; y >= band.YMin; y--) SpreadInto(grid.Row(y), grid.Row(y + 1), 1, band);
    }

    /// <param name="row">Takes the points.</param>
    /// <param name="before">Its neighbour.</param>
    /// <param name="side">-1 when that lies below, 1 above.</param>
    /// <param name="band">Where both are computed.</param>
    static void SpreadInto(VectorRow row, VectorRow before, int side, in Band band)
    {
        for (var x = band.XMin; x <= band.XMax; x += Lanes)
            VectorCells.Load(row, x).OrNearer(before, x, 0, side).OrNearer(before, x, side, side).OrNearer(before, x, -side, side).Store(row, x);
        row.vx[band.XMax + 1] = row.vy[band.XMax + 1] = FarDistance;
        SpreadAlong(row, side, band);
        SpreadAlong(row, -side, band);
    }

    /// <summary>Walks a row away from one side. Each texel waits for the one before it; but mostly that has nothing to give, which is soon seen.</summary>
    static void SpreadAlong(VectorRow row, int side, in Band band)
    {
        var (x, end) = side < 0 ? (band.XMin + 1, band.XMax + 1) : (band.XMax - 1, band.XMin - 1);
        var step = (float)side;
        while (side * (x - end) > 0)
        {
            var lowest = side < 0 ? x : x - Lanes + 1;
            var own = VectorCells.Load(row, lowest);
            if (!Vector.LessThanAny(VectorCells.Load(row, lowest + side).Moved(side, 0).LengthSquared, own.LengthSquared))
            {
                x -= side * Lanes;
                continue;
            }

            var cell = row[x + side];
            for (var left = Math.Min(Lanes, side * (x - end)); left > 0; left--, x -= side)
            {
                cell.vx += step;
                var next = row[x];
                if (cell.LengthSquared < next.LengthSquared) row[x] = cell;
                else cell = next;
            }
        }
    }

    /// <summary>Cells that lie side by side.</summary>
    [method: MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly struct VectorCells(Vector<float> vx, Vector<float> vy, Vector<float> u, Vector<float> w)
    {
        public readonly Vector<float> vx = vx, vy = vy, u = u, w = w;

        public Vector<float> LengthSquared
        {
            [MethodImpl(MethodImplOptions.AggressiveInlining)]
            get => vx * vx + vy * vy;
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public static VectorCells Load(in VectorRow row, int x) => new(Vector.Load(row.vx + x), Vector.Load(row.vy + x), Vector.Load(row.u + x), Vector.Load(row.w + x));

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Store(in VectorRow row, int x)
        {
            vx.Store(row.vx + x);
            vy.Store(row.vy + x);
            u.Store(row.u + x);
            w.Store(row.w + x);
        }

        /// <summary>As texels see them that have them for neighbours so far away.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public VectorCells Moved(float dx, float dy) => new(vx + new Vector<float>(dx), vy + new Vector<float>(dy), u, w);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public VectorCells OrNearer(in VectorRow row, int x, int dx, int dy)
        {
            var other = Load(row, x + dx).Moved(dx, dy);
            var isNearer = Vector.LessThan(other.LengthSquared, LengthSquared);
            return new(
                Vector.ConditionalSelect(isNearer, other.vx, vx), Vector.ConditionalSelect(isNearer, other.vy, vy),
                Vector.ConditionalSelect(isNearer, other.u, u), Vector.ConditionalSelect(isNearer, other.w, w));
        }
    }
}
