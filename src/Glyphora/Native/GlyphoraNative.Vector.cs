/*
 * Offers a 2D painter through opaque nint handles, which are GCHandles to managed images,
 * contexts, paths and gradients. A caller creates an image and a context on it, sets fills,
 * transforms and operators, fills paths, and then calls gy_blContextEnd, which converts the float
 * pixels to the 32-bit ones that gy_blImageGetData points to. Paths get their outlines from a
 * FreeType glyph slot, and CoverPath gives them back to FreeType to be rasterized. The image must
 * live until the context has ended, since ending writes to its native memory.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Halvane;

// The 2D painter of colour glyphs. A handle keeps its object alive until the matching destroy.
static unsafe partial class GlyphoraNative
{
    /// <summary>
    /// Holds two copies of the picture: floats that are painted on, and packed bytes for the
    /// outside, brought up to date only by Finish.
    /// </summary>
    sealed class PainterImage(int width, int height) : IDisposable
    {
        /// <summary>
        /// Native memory doesn't move, so its address can be given out without pinning. It starts
        /// as transparent black. The product can't overflow, because gy_blImageCreate has bounded
        /// it.
        /// </summary>
        readonly uint* data = (uint*)NativeMemory.AllocZeroed((nuint)(width * height), sizeof(uint));
        /// <summary>
        /// Red, green, blue and alpha in X, Y, Z and W, with 1 as full strength.
        /// </summary>
        readonly Vector4[] pixels = new Vector4[width * height];

        public int Stride => width * sizeof(uint);
        public nint Data => (nint)data;

        /// <summary>
        /// The painter gets the same array that Finish reads, which is how painted pixels reach the
        /// output.
        /// </summary>
        public Painter CreatePainter() => new(width, height, pixels);

        public void Finish()
        {
            // Alpha goes to the top byte, then red, green and blue: opaque red (1, 0, 0, 1)
            // becomes 0xFFFF0000.
            for (var i = 0; i < pixels.Length; i++) data[i] = Byte(pixels[i].W) << 24 | Byte(pixels[i].X) << 16 | Byte(pixels[i].Y) << 8 | Byte(pixels[i].Z);

            // Clamping comes first, because sums may leave 0 to 1 and would spill into the next
            // channel. Adding a half rounds to nearest: 0.5 gives 127.5 + 0.5 = 128, and 1 gives
            // 255.
            static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
        }

        /// <summary>
        /// A pointer got from gy_blImageGetData is dead after this.
        /// </summary>
        public void Dispose() => NativeMemory.Free(data);
    }

    /// <summary>
    /// Keeps the image beside its painter, so that ending a context can reach Finish.
    /// </summary>
    sealed record PainterContext(PainterImage Image, Painter Painter);

    /// <summary>
    /// A normal GCHandle is a strong root: the object can't be collected until the handle is freed,
    /// even if nothing managed refers to it.
    /// </summary>
    static nint ToHandle(object value) => GCHandle.ToIntPtr(GCHandle.Alloc(value));

    /// <summary>
    /// The cast throws when a handle of another kind is passed, and FromIntPtr throws for 0.
    /// </summary>
    static T Get<T>(nint handle) where T : class => (T)GCHandle.FromIntPtr(handle).Target!;

    static Painter PainterOf(nint context) => Get<PainterContext>(context).Painter;

    static void Destroy<T>(nint handle) where T : class, IDisposable
    {
        // Disposing has to come first, as the object can't be reached once its handle is freed.
        Get<T>(handle).Dispose();
        Free(handle);
    }

    static void Free(nint handle) => GCHandle.FromIntPtr(handle).Free();

    /// <summary>From alpha, red, green and blue, beginning with the top byte.</summary>
    static Vector4 ToColor(uint rgba32) => new Vector4(rgba32 >> 16 & 0xFF, rgba32 >> 8 & 0xFF, rgba32 & 0xFF, rgba32 >> 24) / 255;

    /// <summary>
    /// m20 and m21 are the translation, the third row of a Matrix3x2.
    /// </summary>
    static Matrix3x2 ToMatrix(double m00, double m01, double m10, double m11, double m20, double m21) =>
        new((float)m00, (float)m01, (float)m10, (float)m11, (float)m20, (float)m21);

    static Vector2 ToPoint(double x, double y) => new((float)x, (float)y);

    /// <summary>
    /// Gives 0 for an empty size, another format or too many pixels. Multiplying as long avoids
    /// overflow, and the limit of 536,870,911 pixels keeps the byte count within an int: 20000 x
    /// 20000 passes, 30000 x 30000 doesn't.
    /// </summary>
    internal static nint gy_blImageCreate(int width, int height, uint format) =>
        width < 1 || height < 1 || (long)width * height > int.MaxValue / sizeof(uint) || format != BL.FORMAT_PRGB32 ? 0 : ToHandle(new PainterImage(width, height));

    internal static void gy_blImageDestroy(nint image) => Destroy<PainterImage>(image);

    internal static nint gy_blImageGetData(nint image, out int stride)
    {
        stride = Get<PainterImage>(image).Stride;
        return Get<PainterImage>(image).Data;
    }

    /// <summary>
    /// Passes a 0 on, so a failed image creation needs no check of its own before this call.
    /// </summary>
    internal static nint gy_blContextCreate(nint image) =>
        image == 0 ? 0 : ToHandle(new PainterContext(Get<PainterImage>(image), Get<PainterImage>(image).CreatePainter()));

    /// <summary>
    /// Frees the handle without writing pixels out, so gy_blContextEnd has to come before.
    /// </summary>
    internal static void gy_blContextDestroy(nint context) => Free(context);

    internal static void gy_blContextEnd(nint context) => Get<PainterContext>(context).Image.Finish();

    /// <summary>
    /// Solid colours are premultiplied by alpha here, whereas gradient stops are handed over as
    /// they are.
    /// </summary>
    internal static void gy_blContextSetFillStyleRgba32(nint context, uint color) => PainterOf(context).SetFill(PainterOperators.Premultiply(ToColor(color)));

    internal static void gy_blContextSetFillStyleGradient(nint context, nint gradient) => PainterOf(context).SetFill(Get<PainterGradient>(gradient));

    internal static void gy_blContextFillAll(nint context) => PainterOf(context).FillAll();

    internal static void gy_blContextFillPath(nint context, nint path) => PainterOf(context).Fill(Get<PainterPath>(path));

    internal static void gy_blContextSave(nint context) => PainterOf(context).Save();

    /// <summary>What follows is painted on a layer of its own, which the matching restore combines with what was there.</summary>
    internal static void gy_blContextSaveLayer(nint context, uint compOp) => PainterOf(context).SaveLayer(compOp);

    internal static void gy_blContextRestore(nint context) => PainterOf(context).Restore();

    internal static void gy_blContextTranslate(nint context, double x, double y) => Move(context, Matrix3x2.CreateTranslation(ToPoint(x, y)));

    internal static void gy_blContextScale(nint context, double x, double y) => Move(context, Matrix3x2.CreateScale(ToPoint(x, y)));

    internal static void gy_blContextRotate(nint context, double angle) => Move(context, Matrix3x2.CreateRotation((float)angle));

    internal static void gy_blContextTransform(nint context, double m00, double m01, double m10, double m11, double m20, double m21) =>
        Move(context, ToMatrix(m00, m01, m10, m11, m20, m21));

    /// <summary>
    /// The new transform goes on the left, so it acts on points before the earlier ones. After a
    /// translation by 10 and a scale by 2, x = 1 becomes 2 and then 12.
    /// </summary>
    static void Move(nint context, Matrix3x2 transform) => PainterOf(context).Transform = transform * PainterOf(context).Transform;

    internal static void gy_blContextSetCompOp(nint context, uint compOp) => PainterOf(context).Operator = compOp;

    internal static nint gy_blPathCreate() => ToHandle(new PainterPath());

    internal static void gy_blPathDestroy(nint path) => Free(path);

    internal static nint gy_blGradientCreateLinear(double x0, double y0, double x1, double y1, int extend) =>
        ToHandle(PainterGradient.Linear(ToPoint(x0, y0), ToPoint(x1, y1), extend));

    /// <summary>
    /// The focal circle is passed first and the outer one second, the reverse of the parameter
    /// order.
    /// </summary>
    internal static nint gy_blGradientCreateRadial(double cx, double cy, double fx, double fy, double r, double fr, int extend) =>
        ToHandle(PainterGradient.Circles(ToPoint(fx, fy), (float)fr, ToPoint(cx, cy), (float)r, extend));

    internal static nint gy_blGradientCreateConic(double cx, double cy, double angle, double endAngle, int extend) =>
        ToHandle(PainterGradient.Sweep(ToPoint(cx, cy), (float)angle, (float)endAngle, extend));

    internal static void gy_blGradientDestroy(nint gradient) => Free(gradient);

    internal static void gy_blGradientAddStop(nint gradient, double offset, uint color) => Get<PainterGradient>(gradient).AddStop((float)offset, ToColor(color));

    /// <summary>
    /// Replaces the gradient's transform, where the context's transforms accumulate.
    /// </summary>
    internal static void gy_blGradientApplyTransform(nint gradient, double m00, double m01, double m10, double m11, double m20, double m21) =>
        Get<PainterGradient>(gradient).Transform = ToMatrix(m00, m01, m10, m11, m20, m21);

    /// <summary>Makes the outline in the face's slot a path, in the slot's units.</summary>
    internal static int gy_ft_outline_to_blpath(nint face, nint path)
    {
        // Despite its name, slot holds the FreeType library pointer, which CoverPath needs later
        // to rasterize.
        var (slot, target) = ((nint)Slot(face)->Library, Get<PainterPath>(path));
        ref var outline = ref Slot(face)->Outline;
        target.Library = slot;
        // Points, tags and contours are copied, because the next glyph loaded into the face
        // overwrites its slot. What the path held before is replaced.
        target.Points = new Vector2[outline.PointCount];
        for (var i = 0; i < target.Points.Length; i++) target.Points[i] = new(outline.Points[i].X.Value, outline.Points[i].Y.Value);
        target.Tags = new ReadOnlySpan<byte>(outline.Tags, outline.PointCount).ToArray();
        target.Contours = new ReadOnlySpan<ushort>(outline.Contours, outline.ContourCount).ToArray();
        return 1;
    }

    /// <summary>Tells how much of each pixel lies within a path, the top row first. False for one that can't be drawn.</summary>
    internal static bool CoverPath(PainterPath path, byte[] coverage, int width, int height, Matrix3x2 transform)
    {
        // FreeType's outline coordinates are in 26.6 fixed point, 64 steps to a pixel.
        const int Subpixels = 64;
        const byte Gray = 2;
        var points = new Vector[path.Points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            // The transform must lead to pixels with y downwards. With a height of 10, y = 3
            // becomes 10 * 64 - 3 * 64 = 448, which is 7 pixels up from the bottom.
            var point = Vector2.Transform(path.Points[i], transform) * Subpixels;
            // FreeType counts upwards.
            points[i] = new() { X = new((nint)MathF.Round(point.X)), Y = new((nint)MathF.Round(height * Subpixels - point.Y)) };
        }
        // coverage is written by native code with no bounds check, so it needs at least width *
        // height bytes.
        fixed (Vector* places = points)
        fixed (byte* tags = path.Tags, buffer = coverage)
        fixed (ushort* contours = path.Contours)
        {
            var outline = new Outline
            {
                ContourCount = (ushort)path.Contours.Length, PointCount = (ushort)points.Length, Points = places, Tags = tags, Contours = contours,
            };
            // One byte a pixel without padding. A positive pitch tells FreeType that the first row
            // in memory is the top one.
            var bitmap = new Bitmap { Rows = (uint)height, Width = (uint)width, Pitch = width, Buffer = buffer, NumGrays = 256, PixelMode = Gray };
            return FT_Outline_Get_Bitmap(path.Library, &outline, &bitmap) == 0;
        }
    }
}
