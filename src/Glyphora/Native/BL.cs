/*
 * Passes drawing calls on to the native library, with plain handles for its objects. A drawing
 * starts with an image and a context on it, fills paths with a colour or gradient, and ends the
 * context before the pixels are read. Fill style, transform and operator are state of the context,
 * so each call affects the fills that come after it.
 */
namespace Halvane;

/// <summary>Images, drawing contexts, paths and gradients for colour glyphs. Whoever creates a handle destroys it, once.</summary>
static class BL
{
    /// <summary>32 bits a pixel, premultiplied: blue, green, red, alpha in memory.</summary>
    public const uint FORMAT_PRGB32 = 1;

    /// <summary>
    /// These numbers are the native library's own and differ from the composite modes of a colour
    /// glyph, which must be translated and not cast: source-over is 0 here but 3 in FT, and
    /// multiply is 13 here but 23 there.
    /// </summary>
    public const uint COMP_OP_SRC_OVER = 0;
    public const uint COMP_OP_SRC_COPY = 1;
    public const uint COMP_OP_SRC_IN = 2;
    public const uint COMP_OP_SRC_OUT = 3;
    public const uint COMP_OP_SRC_ATOP = 4;
    public const uint COMP_OP_DST_OVER = 5;
    public const uint COMP_OP_DST_COPY = 6;
    public const uint COMP_OP_DST_IN = 7;
    public const uint COMP_OP_DST_OUT = 8;
    public const uint COMP_OP_DST_ATOP = 9;
    public const uint COMP_OP_XOR = 10;
    public const uint COMP_OP_CLEAR = 11;
    public const uint COMP_OP_PLUS = 12;
    public const uint COMP_OP_MULTIPLY = 13;
    public const uint COMP_OP_SCREEN = 14;
    public const uint COMP_OP_OVERLAY = 15;
    public const uint COMP_OP_DARKEN = 16;
    public const uint COMP_OP_LIGHTEN = 17;
    public const uint COMP_OP_COLOR_DODGE = 18;
    public const uint COMP_OP_COLOR_BURN = 19;
    public const uint COMP_OP_HARD_LIGHT = 20;
    public const uint COMP_OP_SOFT_LIGHT = 21;
    public const uint COMP_OP_DIFFERENCE = 22;
    public const uint COMP_OP_EXCLUSION = 23;
    public const uint COMP_OP_HUE = 24;
    public const uint COMP_OP_SATURATION = 25;
    public const uint COMP_OP_COLOR = 26;
    public const uint COMP_OP_LUMINOSITY = 27;

    /// <summary>
    /// The format says how the pixels lie in memory; FORMAT_PRGB32 takes four bytes for each.
    /// </summary>
    public static nint ImageCreate(int width, int height, uint format) => GlyphoraNative.gy_blImageCreate(width, height, format);
    public static void ImageDestroy(nint image) => GlyphoraNative.gy_blImageDestroy(image);

    /// <summary>The top row of the pixels.</summary>
    public static nint ImageGetData(nint image, out int stride) => GlyphoraNative.gy_blImageGetData(image, out stride);

    public static nint ContextCreate(nint image) => GlyphoraNative.gy_blContextCreate(image);
    public static void ContextDestroy(nint context) => GlyphoraNative.gy_blContextDestroy(context);

    /// <summary>Finishes all drawing, so that the image's pixels are complete.</summary>
    public static void ContextEnd(nint context) => GlyphoraNative.gy_blContextEnd(context);

    /// <summary>
    /// The colour has alpha in the top byte, then red, green and blue, as FT_Color.ToRGBA32 packs
    /// it: opaque red is 0xFFFF0000. Unlike the image's pixels, it is not premultiplied.
    /// </summary>
    public static void ContextSetFillStyleRgba32(nint context, uint color) => GlyphoraNative.gy_blContextSetFillStyleRgba32(context, color);
    public static void ContextSetFillStyleGradient(nint context, nint gradient) =>
        GlyphoraNative.gy_blContextSetFillStyleGradient(context, gradient);
    public static void ContextFillAll(nint context) => GlyphoraNative.gy_blContextFillAll(context);
    public static void ContextFillPath(nint context, nint path) => GlyphoraNative.gy_blContextFillPath(context, path);
    /// <summary>
    /// Each save needs one restore, which brings back the transform, fill style and operator that
    /// were set at the time.
    /// </summary>
    public static void ContextSave(nint context) => GlyphoraNative.gy_blContextSave(context);

    /// <summary>Until the matching <see cref="ContextRestore"/>, paints on an empty layer, which is then combined by this operator.</summary>
    public static void ContextSaveLayer(nint context, uint compOp) => GlyphoraNative.gy_blContextSaveLayer(context, compOp);
    public static void ContextRestore(nint context) => GlyphoraNative.gy_blContextRestore(context);

    // Each of these applies to the coordinates before the transform already in place.
    public static void ContextTranslate(nint context, double x, double y) => GlyphoraNative.gy_blContextTranslate(context, x, y);
    public static void ContextScale(nint context, double x, double y) => GlyphoraNative.gy_blContextScale(context, x, y);
    public static void ContextRotate(nint context, double angle) => GlyphoraNative.gy_blContextRotate(context, angle);
    /// <summary>
    /// m20 and m21 are the translation, and x becomes x * m00 + y * m10 + m20. An FT_Affine23
    /// therefore goes in as xx, yx, xy, yy, dx, dy, which is not the order of its fields.
    /// </summary>
    public static void ContextTransform(nint context, double m00, double m01, double m10, double m11, double m20, double m21) =>
        GlyphoraNative.gy_blContextTransform(context, m00, m01, m10, m11, m20, m21);

    public static void ContextSetCompOp(nint context, uint compOp) => GlyphoraNative.gy_blContextSetCompOp(context, compOp);

    public static nint PathCreate() => GlyphoraNative.gy_blPathCreate();
    public static void PathDestroy(nint path) => GlyphoraNative.gy_blPathDestroy(path);

    // The extend modes are pad 0, repeat 1, reflect 2.
    public static nint GradientCreateLinear(double x0, double y0, double x1, double y1, int extend = 0) =>
        GlyphoraNative.gy_blGradientCreateLinear(x0, y0, x1, y1, extend);

    /// <summary>From a circle around the focal point, usually of radius 0, to the circle around the centre.</summary>
    public static nint GradientCreateRadial(double cx, double cy, double fx, double fy, double r, double focalRadius = 0, int extend = 0) =>
        GlyphoraNative.gy_blGradientCreateRadial(cx, cy, fx, fy, r, focalRadius, extend);

    public static nint GradientCreateConic(double cx, double cy, double angle, double endAngle, int extend = 0) =>
        GlyphoraNative.gy_blGradientCreateConic(cx, cy, angle, endAngle, extend);

    /// <summary>
    /// Without an end angle the colours go once around: angles are radians, so a start of 0 ends at
    /// about 6.283.
    /// </summary>
    public static nint GradientCreateConic(double cx, double cy, double angle) => GradientCreateConic(cx, cy, angle, angle + 2 * Math.PI);
    public static void GradientDestroy(nint gradient) => GlyphoraNative.gy_blGradientDestroy(gradient);
    /// <summary>
    /// Offsets run from 0 at the start of the gradient to 1 at its end.
    /// </summary>
    public static void GradientAddStop(nint gradient, double offset, uint color) => GlyphoraNative.gy_blGradientAddStop(gradient, offset, color);
    /// <summary>
    /// Moves the gradient alone; a path filled with it keeps its shape.
    /// </summary>
    public static void GradientApplyTransform(nint gradient, double m00, double m01, double m10, double m11, double m20, double m21) =>
        GlyphoraNative.gy_blGradientApplyTransform(gradient, m00, m01, m10, m11, m20, m21);
}
