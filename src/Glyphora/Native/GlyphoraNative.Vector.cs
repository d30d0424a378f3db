using System.Runtime.InteropServices;
using SkiaSharp;

namespace Halvane;

// The 2D painter of colour glyphs. A handle keeps its object alive until the matching destroy.
static unsafe partial class GlyphoraNative
{
    sealed class PainterContext(SKBitmap image) : IDisposable
    {
        readonly SKPaint paint = new() { IsAntialias = true, BlendMode = SKBlendMode.SrcOver };

        public SKCanvas Canvas { get; } = new(image);

        /// <summary>The paint of the next fill. The shader is made for that fill only.</summary>
        public SKPaint Paint => paint;

        public void SetFill(SKColor color)
        {
            paint.Shader?.Dispose();
            paint.Shader = null;
            paint.Color = color;
        }

        public void SetFill(SKShader? shader)
        {
            paint.Shader?.Dispose();
            paint.Shader = shader;
            paint.Color = shader is null ? SKColors.Transparent : SKColors.Black;
        }

        public void Dispose()
        {
            paint.Shader?.Dispose();
            paint.Dispose();
            Canvas.Dispose();
        }
    }

    sealed class PainterPath : IDisposable
    {
        SKPath? built;

        public SKPathBuilder Builder { get; } = new();

        public SKPath Path => built ??= Builder.Snapshot();

        public void Dispose()
        {
            built?.Dispose();
            Builder.Dispose();
        }
    }

    sealed class PainterGradient(Func<SKColor[], float[], SKShaderTileMode, SKMatrix, SKShader> create, SKShaderTileMode extend) : IDisposable
    {
        readonly List<(float Offset, SKColor Color)> stops = [];

        public SKMatrix Transform { get; set; } = SKMatrix.Identity;

        public void AddStop(float offset, SKColor color) => stops.Add((offset, color));

        public SKShader? CreateShader()
        {
            if (stops.Count == 0) return null;
            if (stops.Count == 1) return SKShader.CreateColor(stops[0].Color);
            var sorted = stops.OrderBy(stop => stop.Offset).ToArray();
            return create([.. sorted.Select(stop => stop.Color)], [.. sorted.Select(stop => stop.Offset)], extend, Transform);
        }

        public void Dispose() { }
    }

    static readonly SKBlendMode[] s_blendModes =
    [
        SKBlendMode.SrcOver, SKBlendMode.Src, SKBlendMode.SrcIn, SKBlendMode.SrcOut, SKBlendMode.SrcATop,
        SKBlendMode.DstOver, SKBlendMode.Dst, SKBlendMode.DstIn, SKBlendMode.DstOut, SKBlendMode.DstATop,
        SKBlendMode.Xor, SKBlendMode.Clear, SKBlendMode.Plus, SKBlendMode.Multiply, SKBlendMode.Screen,
        SKBlendMode.Overlay, SKBlendMode.Darken, SKBlendMode.Lighten, SKBlendMode.ColorDodge, SKBlendMode.ColorBurn,
        SKBlendMode.HardLight, SKBlendMode.SoftLight, SKBlendMode.Difference, SKBlendMode.Exclusion, SKBlendMode.Hue,
        SKBlendMode.Saturation, SKBlendMode.Color, SKBlendMode.Luminosity,
    ];

    static nint ToHandle(object value) => GCHandle.ToIntPtr(GCHandle.Alloc(value));

    static T Get<T>(nint handle) where T : class => (T)GCHandle.FromIntPtr(handle).Target!;

    static void Destroy<T>(nint handle) where T : class, IDisposable
    {
        var held = GCHandle.FromIntPtr(handle);
        ((T)held.Target!).Dispose();
        held.Free();
    }

    static SKColor ToColor(uint rgba32) => new(rgba32); // alpha, red, green, blue from the top byte: Skia's own packing

    static SKMatrix ToMatrix(double m00, double m01, double m10, double m11, double m20, double m21) =>
        new((float)m00, (float)m10, (float)m20, (float)m01, (float)m11, (float)m21, 0, 0, 1);

    /// <summary>FreeType's extend modes: pad, repeat, reflect.</summary>
    static SKShaderTileMode ToTileMode(int extend) => extend switch
    {
        1 => SKShaderTileMode.Repeat,
        2 => SKShaderTileMode.Mirror,
        _ => SKShaderTileMode.Clamp,
    };

    internal static nint gy_blImageCreate(int width, int height, uint format)
    {
        if (width < 1 || height < 1 || format != BL.FORMAT_PRGB32) return 0;
        var bitmap = new SKBitmap();
        if (bitmap.TryAllocPixels(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul))) return ToHandle(bitmap);
        bitmap.Dispose();
        return 0;
    }

    internal static void gy_blImageDestroy(nint image) => Destroy<SKBitmap>(image);

    internal static nint gy_blImageGetData(nint image, out int stride)
    {
        var bitmap = Get<SKBitmap>(image);
        stride = bitmap.RowBytes;
        return bitmap.GetPixels();
    }

    internal static nint gy_blContextCreate(nint image) => image == 0 ? 0 : ToHandle(new PainterContext(Get<SKBitmap>(image)));

    internal static void gy_blContextDestroy(nint context) => Destroy<PainterContext>(context);

    internal static void gy_blContextEnd(nint context) => Get<PainterContext>(context).Canvas.Flush();

    internal static void gy_blContextSetFillStyleRgba32(nint context, uint color) => Get<PainterContext>(context).SetFill(ToColor(color));

    internal static void gy_blContextSetFillStyleGradient(nint context, nint gradient) =>
        Get<PainterContext>(context).SetFill(Get<PainterGradient>(gradient).CreateShader());

    internal static void gy_blContextFillAll(nint context)
    {
        var target = Get<PainterContext>(context);
        target.Canvas.DrawPaint(target.Paint);
    }

    internal static void gy_blContextFillPath(nint context, nint path)
    {
        var target = Get<PainterContext>(context);
        target.Canvas.DrawPath(Get<PainterPath>(path).Path, target.Paint);
    }

    internal static void gy_blContextSave(nint context) => Get<PainterContext>(context).Canvas.Save();

    /// <summary>What follows is painted on a layer of its own, which the matching restore combines with what was there.</summary>
    internal static void gy_blContextSaveLayer(nint context, uint compOp)
    {
        using var paint = new SKPaint { BlendMode = s_blendModes[compOp] };
        Get<PainterContext>(context).Canvas.SaveLayer(paint);
    }

    internal static void gy_blContextRestore(nint context) => Get<PainterContext>(context).Canvas.Restore();

    internal static void gy_blContextTranslate(nint context, double x, double y) =>
        Get<PainterContext>(context).Canvas.Translate((float)x, (float)y);

    internal static void gy_blContextScale(nint context, double x, double y) => Get<PainterContext>(context).Canvas.Scale((float)x, (float)y);

    internal static void gy_blContextRotate(nint context, double angle) => Get<PainterContext>(context).Canvas.RotateRadians((float)angle);

    internal static void gy_blContextTransform(nint context, double m00, double m01, double m10, double m11, double m20, double m21)
    {
        var matrix = ToMatrix(m00, m01, m10, m11, m20, m21);
        Get<PainterContext>(context).Canvas.Concat(in matrix);
    }

    internal static void gy_blContextSetCompOp(nint context, uint compOp) => Get<PainterContext>(context).Paint.BlendMode = s_blendModes[compOp];

    internal static nint gy_blPathCreate() => ToHandle(new PainterPath());

    internal static void gy_blPathDestroy(nint path) => Destroy<PainterPath>(path);

    internal static nint gy_blGradientCreateLinear(double x0, double y0, double x1, double y1, int extend) =>
        ToHandle(new PainterGradient(
            (colors, offsets, mode, matrix) => SKShader.CreateLinearGradient(
                new SKPoint((float)x0, (float)y0), new SKPoint((float)x1, (float)y1), colors, offsets, mode, matrix),
            ToTileMode(extend)));

    internal static nint gy_blGradientCreateRadial(double cx, double cy, double fx, double fy, double r, double fr, int extend) =>
        ToHandle(new PainterGradient(
            (colors, offsets, mode, matrix) => SKShader.CreateTwoPointConicalGradient(
                new SKPoint((float)fx, (float)fy), (float)fr, new SKPoint((float)cx, (float)cy), (float)r, colors, offsets, mode, matrix),
            ToTileMode(extend)));

    internal static nint gy_blGradientCreateConic(double cx, double cy, double angle, double endAngle, int extend) =>
        ToHandle(new PainterGradient(
            (colors, offsets, mode, matrix) => SKShader.CreateSweepGradient(
                new SKPoint((float)cx, (float)cy), colors, offsets, mode, ToDegrees(angle), ToDegrees(endAngle), matrix),
            ToTileMode(extend)));

    static float ToDegrees(double radians) => (float)(radians * (180 / Math.PI));

    internal static void gy_blGradientDestroy(nint gradient) => Destroy<PainterGradient>(gradient);

    internal static void gy_blGradientAddStop(nint gradient, double offset, uint color) =>
        Get<PainterGradient>(gradient).AddStop((float)offset, ToColor(color));

    internal static void gy_blGradientApplyTransform(nint gradient, double m00, double m01, double m10, double m11, double m20, double m21) =>
        Get<PainterGradient>(gradient).Transform = ToMatrix(m00, m01, m10, m11, m20, m21);

    /// <summary>Adds the outline in the face's slot to a path, in the slot's units.</summary>
    internal static int gy_ft_outline_to_blpath(nint face, nint path)
    {
        var functions = new OutlineFunctions { MoveTo = &PathMoveTo, LineTo = &PathLineTo, ConicTo = &PathConicTo, CubicTo = &PathCubicTo };
        return FT_Outline_Decompose(&Slot(face)->Outline, &functions, (void*)path) == 0 ? 1 : 0;
    }

    static SKPathBuilder Builder(void* path) => Get<PainterPath>((nint)path).Builder;

    [UnmanagedCallersOnly]
    static int PathMoveTo(Vector* to, void* path)
    {
        Builder(path).MoveTo(to->X.Value, to->Y.Value);
        return 0;
    }

    [UnmanagedCallersOnly]
    static int PathLineTo(Vector* to, void* path)
    {
        Builder(path).LineTo(to->X.Value, to->Y.Value);
        return 0;
    }

    [UnmanagedCallersOnly]
    static int PathConicTo(Vector* control, Vector* to, void* path)
    {
        Builder(path).QuadTo(control->X.Value, control->Y.Value, to->X.Value, to->Y.Value);
        return 0;
    }

    [UnmanagedCallersOnly]
    static int PathCubicTo(Vector* control1, Vector* control2, Vector* to, void* path)
    {
        Builder(path).CubicTo(control1->X.Value, control1->Y.Value, control2->X.Value, control2->Y.Value, to->X.Value, to->Y.Value);
        return 0;
    }
}
