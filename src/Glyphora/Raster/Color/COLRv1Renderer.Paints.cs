/*
 * Walks a COLRv1 paint tree and turns it into Blend2D calls on blCtx, which Paint must have
 * opened, with the state fields reset, before it calls RenderPaint. RenderPaint picks a method by
 * the paint's format: glyph, transform, layer and composite paints recurse into their children,
 * while solid and gradient paints end at Fill. On the way down a glyph sets the shape, and a
 * transform changes either the canvas or the gradient matrix; both put the former state back on
 * the way up. A paint whose data can't be read draws nothing.
 */
using System.Numerics;

namespace Halvane;

partial class COLRv1Renderer
{
    /// <summary>
    /// Paints can refer to other paints and glyphs, so a damaged font could nest them without end.
    /// Up to 64 nested levels are drawn; what lies deeper is left out while the rest still shows.
    /// </summary>
    const int MAX_PAINT_DEPTH = 64;
    /// <summary>
    /// The palette index that COLR reserves for the text colour; GetPaletteColorRGBA turns it into
    /// opaque black.
    /// </summary>
    const ushort ForegroundColor = 0xFFFF;
    const uint OpaqueBlack = 0xFF000000;

    /// <summary>
    /// Filled in by the first colour lookup and then kept. A count of -1 means not asked yet, 0
    /// that no palette could be used, so a failure isn't tried again.
    /// </summary>
    nint paletteColors;
    int numPaletteEntries = -1;
    /// <summary>What the next fill fills: the shape of the innermost glyph on the way to it.</summary>
    nint pendingGlyphPath;
    /// <summary>Moves gradients within the shape; outside of one, transforms move the canvas.</summary>
    Matrix3x2 gradient;
    /// <summary>
    /// The first counts the RenderPaint calls in progress, the second the composites around the
    /// current paint, inside which Fill may cover the whole canvas.
    /// </summary>
    int paintDepth, compositeDepth;

    void RenderPaint(FT.FT_OpaquePaint paint)
    {
        if (paint.p == 0 || paintDepth >= MAX_PAINT_DEPTH) return;
        paintDepth++;
        switch (FT.GetPaintFormat(face, paint))
        {
            case FT.FT_COLR_PAINTFORMAT_COLR_LAYERS: RenderLayers(paint); break;
            case FT.FT_COLR_PAINTFORMAT_SOLID: RenderSolid(paint); break;
            case FT.FT_COLR_PAINTFORMAT_LINEAR_GRADIENT: RenderLinearGradient(paint); break;
            case FT.FT_COLR_PAINTFORMAT_RADIAL_GRADIENT: RenderRadialGradient(paint); break;
            case FT.FT_COLR_PAINTFORMAT_SWEEP_GRADIENT: RenderSweepGradient(paint); break;
            case FT.FT_COLR_PAINTFORMAT_GLYPH: RenderGlyph(paint); break;
            case FT.FT_COLR_PAINTFORMAT_COLR_GLYPH:
                // The nested glyph's tree is drawn under the transforms already in force; with its
                // root transform it would be sized twice.
                if (FT.GetPaintColrGlyph(face, paint, out var glyph) && FT.GetColorGlyphPaint(face, glyph, withRootTransform: false, out var root))
                    RenderPaint(root);
                break;
            case FT.FT_COLR_PAINTFORMAT_TRANSFORM:
                // Matrix3x2 multiplies row vectors, so the coefficients go in column by column: x'
                // = xx*x + xy*y + dx and y' = yx*x + yy*y + dy. The variable child is declared
                // here and shared by the cases below, as cx and cy are from the scale case on, so
                // these cases can't be reordered freely.
                if (FT.GetPaintTransform(face, paint, out var a, out var child))
                    RenderTransformed(new(Fixed(a.xx), Fixed(a.yx), Fixed(a.xy), Fixed(a.yy), Fixed(a.dx), Fixed(a.dy)), child);
                break;
            case FT.FT_COLR_PAINTFORMAT_TRANSLATE:
                if (FT.GetPaintTranslate(face, paint, out var dx, out var dy, out child))
                    RenderTransformed(Matrix3x2.CreateTranslation(Fixed(dx), Fixed(dy)), child);
                break;
            case FT.FT_COLR_PAINTFORMAT_SCALE:
                if (FT.GetPaintScale(face, paint, out var sx, out var sy, out var cx, out var cy, out child))
                    RenderTransformed(Matrix3x2.CreateScale(Fixed(sx), Fixed(sy), Point(cx, cy)), child);
                break;
            case FT.FT_COLR_PAINTFORMAT_ROTATE:
                if (FT.GetPaintRotate(face, paint, out var angle, out cx, out cy, out child))
                    RenderTransformed(Matrix3x2.CreateRotation(Radians(angle), Point(cx, cy)), child);
                break;
            case FT.FT_COLR_PAINTFORMAT_SKEW:
                // CreateSkew adds tan(angle) * y to x, so the minus sign makes a positive skewX
                // lean shapes to the left while y counts upwards.
                if (FT.GetPaintSkew(face, paint, out var skewX, out var skewY, out cx, out cy, out child))
                    RenderTransformed(Matrix3x2.CreateSkew(-Radians(skewX), Radians(skewY), Point(cx, cy)), child);
                break;
            case FT.FT_COLR_PAINTFORMAT_COMPOSITE: RenderComposite(paint); break;
        }
        paintDepth--;
    }

    /// <summary>
    /// From 16.16 fixed point: 98304 becomes 1.5.
    /// </summary>
    static float Fixed(nint value) => value / 65536f;
    static Vector2 Point(int x, int y) => new(Fixed(x), Fixed(y));
    static float Radians(int turns) => Fixed(turns) * MathF.Tau;

    void RenderLayers(FT.FT_OpaquePaint paint)
    {
        // The iterator moves on with each call, and later layers are painted over earlier ones.
        if (!FT.GetPaintColrLayers(face, paint, out var layers)) return;
        while (FT.GetPaintLayers(face, ref layers, out var layer)) RenderPaint(layer);
    }

    void RenderGlyph(FT.FT_OpaquePaint paint)
    {
        // NO_SCALE leaves the outline in font units, so its size on the canvas comes from the
        // transforms around it.
        if (!FT.GetPaintGlyph(face, paint, out var glyph, out var child) || !FT.LoadGlyph(face, glyph, FT.LOAD_NO_SCALE | FT.LOAD_NO_BITMAP)) return;
        var path = BL.PathCreate();
        try
        {
            if (!FT.OutlineToBlendPath(face, path)) return;
            // The child sees only this shape, with a fresh gradient matrix. The outer pair must be
            // back in place before the path is destroyed, or a later fill would use a dead handle.
            var outer = (pendingGlyphPath, gradient);
            (pendingGlyphPath, gradient) = (path, Matrix3x2.Identity);
            RenderPaint(child);
            (pendingGlyphPath, gradient) = outer;
        }
        finally
        {
            BL.PathDestroy(path);
        }
    }

    void RenderTransformed(Matrix3x2 transform, FT.FT_OpaquePaint child)
    {
        // Below a glyph a transform applies to the colours only. Moving the canvas would move the
        // shape too, since the path is not drawn until Fill.
        if (pendingGlyphPath != 0)
        {
            var outer = gradient;
            // The inner transform stands on the left and so applies first: a shift by 10 inside a
            // scale by 2 takes 0 to 10 and then to 20.
            gradient = transform * gradient;
            RenderPaint(child);
            gradient = outer;
            return;
        }
        BL.ContextSave(blCtx);
        BL.ContextTransform(blCtx, transform.M11, transform.M12, transform.M21, transform.M22, transform.M31, transform.M32);
        RenderPaint(child);
        BL.ContextRestore(blCtx);
    }

    /// <summary>Both sides are painted on a layer of their own, so that the way they combine leaves alone what is there already.</summary>
    void RenderComposite(FT.FT_OpaquePaint paint)
    {
        if (!FT.GetPaintComposite(face, paint, out var mode, out var backdrop, out var source)) return;
        compositeDepth++;
        // The first layer collects the backdrop, the second the source. The first restore combines
        // the source with the backdrop by the mode, the second lays the result over the canvas, so
        // saves and restores must stay paired in this order.
        BL.ContextSaveLayer(blCtx, BL.COMP_OP_SRC_OVER);
        RenderPaint(backdrop);
        BL.ContextSaveLayer(blCtx, MapCompositeMode(mode));
        RenderPaint(source);
        BL.ContextRestore(blCtx);
        BL.ContextRestore(blCtx);
        compositeDepth--;
    }

    /// <summary>
    /// Source-over has no arm of its own: it takes the default, together with unknown modes.
    /// </summary>
    static uint MapCompositeMode(int mode) => mode switch
    {
        FT.FT_COLR_COMPOSITE_CLEAR => BL.COMP_OP_CLEAR,
        FT.FT_COLR_COMPOSITE_SRC => BL.COMP_OP_SRC_COPY,
        FT.FT_COLR_COMPOSITE_DEST => BL.COMP_OP_DST_COPY,
        FT.FT_COLR_COMPOSITE_DEST_OVER => BL.COMP_OP_DST_OVER,
        FT.FT_COLR_COMPOSITE_SRC_IN => BL.COMP_OP_SRC_IN,
        FT.FT_COLR_COMPOSITE_DEST_IN => BL.COMP_OP_DST_IN,
        FT.FT_COLR_COMPOSITE_SRC_OUT => BL.COMP_OP_SRC_OUT,
        FT.FT_COLR_COMPOSITE_DEST_OUT => BL.COMP_OP_DST_OUT,
        FT.FT_COLR_COMPOSITE_SRC_ATOP => BL.COMP_OP_SRC_ATOP,
        FT.FT_COLR_COMPOSITE_DEST_ATOP => BL.COMP_OP_DST_ATOP,
        FT.FT_COLR_COMPOSITE_XOR => BL.COMP_OP_XOR,
        FT.FT_COLR_COMPOSITE_PLUS => BL.COMP_OP_PLUS,
        FT.FT_COLR_COMPOSITE_SCREEN => BL.COMP_OP_SCREEN,
        FT.FT_COLR_COMPOSITE_OVERLAY => BL.COMP_OP_OVERLAY,
        FT.FT_COLR_COMPOSITE_DARKEN => BL.COMP_OP_DARKEN,
        FT.FT_COLR_COMPOSITE_LIGHTEN => BL.COMP_OP_LIGHTEN,
        FT.FT_COLR_COMPOSITE_MULTIPLY => BL.COMP_OP_MULTIPLY,
        FT.FT_COLR_COMPOSITE_COLOR_DODGE => BL.COMP_OP_COLOR_DODGE,
        FT.FT_COLR_COMPOSITE_COLOR_BURN => BL.COMP_OP_COLOR_BURN,
        FT.FT_COLR_COMPOSITE_HARD_LIGHT => BL.COMP_OP_HARD_LIGHT,
        FT.FT_COLR_COMPOSITE_SOFT_LIGHT => BL.COMP_OP_SOFT_LIGHT,
        FT.FT_COLR_COMPOSITE_DIFFERENCE => BL.COMP_OP_DIFFERENCE,
        FT.FT_COLR_COMPOSITE_EXCLUSION => BL.COMP_OP_EXCLUSION,
        FT.FT_COLR_COMPOSITE_HSL_HUE => BL.COMP_OP_HUE,
        FT.FT_COLR_COMPOSITE_HSL_SATURATION => BL.COMP_OP_SATURATION,
        FT.FT_COLR_COMPOSITE_HSL_COLOR => BL.COMP_OP_COLOR,
        FT.FT_COLR_COMPOSITE_HSL_LUMINOSITY => BL.COMP_OP_LUMINOSITY,
        _ => BL.COMP_OP_SRC_OVER,
    };

    void RenderSolid(FT.FT_OpaquePaint paint)
    {
        if (!FT.GetPaintSolid(face, paint, out var index, out var alpha)) return;
        BL.ContextSetFillStyleRgba32(blCtx, GetPaletteColorRGBA(index, alpha));
        Fill();
    }

    void RenderLinearGradient(FT.FT_OpaquePaint paint)
    {
        if (!FT.GetPaintLinearGradient(
            face, paint, out var p0x, out var p0y, out var p1x, out var p1y, out var p2x, out var p2y, out var extend, out var stops)) return;
        // Blend2D takes two points where COLR gives three, so the end is projected onto the normal
        // of the line from p0 to p2. With p0 (0,0), p1 (10,10) and p2 (0,5), side is (0,5), across
        // is (5,0), the factor is 50 / 25 = 2 and the end becomes (10,0).
        var (start, end, side) = (Point(p0x, p0y), Point(p1x, p1y), Point(p2x, p2y) - Point(p0x, p0y));
        // The colours run at a right angle to the third point's direction.
        var across = new Vector2(side.Y, -side.X);
        // When p2 equals p0 there is no direction to project on; the end stays p1 and the division
        // by zero is avoided.
        if (across.LengthSquared() > 0) end = start + across * (Vector2.Dot(end - start, across) / across.LengthSquared());
        FillWithGradient(BL.GradientCreateLinear(start.X, start.Y, end.X, end.Y, extend), stops);
    }

    void RenderRadialGradient(FT.FT_OpaquePaint paint)
    {
        // The circles change places: Blend2D expects the one at offset 1 first and the focal one,
        // at offset 0, second.
        if (FT.GetPaintRadialGradient(
            face, paint, out var c0x, out var c0y, out var r0, out var c1x, out var c1y, out var r1, out var extend, out var stops))
            FillWithGradient(
                BL.GradientCreateRadial(Fixed(c1x), Fixed(c1y), Fixed(c0x), Fixed(c0y), Fixed(r1), Fixed(r0), extend), stops);
    }

    void RenderSweepGradient(FT.FT_OpaquePaint paint)
    {
        if (FT.GetPaintSweepGradient(face, paint, out var cx, out var cy, out var start, out var end, out var extend, out var stops))
            FillWithGradient(BL.GradientCreateConic(Fixed(cx), Fixed(cy), Fixed(start), Fixed(end), extend), stops);
    }

    /// <summary>
    /// Owns the gradient it is given: adds the stops, applies the transforms collected below the
    /// glyph, fills and destroys it. A zero handle, from a failed creation, draws nothing.
    /// </summary>
    void FillWithGradient(nint shading, FT.FT_ColorStopIterator stops)
    {
        if (shading == 0) return;
        while (FT.GetColorStop(face, ref stops, out var offset, out var index, out var alpha))
            BL.GradientAddStop(shading, Fixed(offset), GetPaletteColorRGBA(index, alpha));
        BL.GradientApplyTransform(shading, gradient.M11, gradient.M12, gradient.M21, gradient.M22, gradient.M31, gradient.M32);
        BL.ContextSetFillStyleGradient(blCtx, shading);
        Fill();
        BL.GradientDestroy(shading);
    }

    /// <summary>A fill without a shape only serves what it is combined with, to make that lighter, for example.</summary>
    void Fill()
    {
        // The path is drawn under the canvas transform of this moment. With neither a shape nor a
        // composite around it, the fill is dropped.
        if (pendingGlyphPath != 0) BL.ContextFillPath(blCtx, pendingGlyphPath);
        else if (compositeDepth > 0) BL.ContextFillAll(blCtx);
    }

    /// <param name="alpha">2.14 fixed point.</param>
    uint GetPaletteColorRGBA(ushort index, int alpha)
    {
        // Palette 0 is the one selected, once for each renderer.
        if (numPaletteEntries < 0)
            numPaletteEntries = FT.GetPaletteData(face, out var palette) && FT.SelectPalette(face, 0, out paletteColors) ? palette.num_palette_entries : 0;
        // An index beyond the palette gives black as well, so the native colour array is not read
        // past its end.
        var color = index == ForegroundColor || index >= numPaletteEntries ? OpaqueBlack : FT.GetPaletteColor(paletteColors, index).ToRGBA32();
        // Only the alpha byte is scaled, the colour stays unpremultiplied. Half opacity, 8192, on
        // a palette alpha of 255 gives 127.5, cut to 127.
        return color & 0xFFFFFF | (uint)(alpha / 16384f * (color >> 24)) << 24;
    }
}
