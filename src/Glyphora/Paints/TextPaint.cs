/*
 * Carries a paint in a form ready for drawing, with its colour, source, mapping, projection and
 * blend filled in. The static methods build one from a literal, a swatch or a reference; the Apply
 * methods then lay a range's own settings over it. BuildFrame comes last, since it turns the
 * projection as it stands into a frame for given bounds. As this is a mutable struct, the Apply
 * methods change only the copy they are called on.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>A paint with nothing left to look up or to inherit.</summary>
public struct TextPaint
{
    internal static readonly Color32 White = new(255, 255, 255);

    public PaintSourceKind kind;

    /// <summary>Tints a gradient or a texture.</summary>
    public Color32 color;

    public Gradient gradient;
    public Texture? texture;
    public PaintMapping mapping;
    public PaintProjection projection;
    public LayerBlend blend;

    /// <summary>Known once a <see cref="PaintResolver"/> has had the paint.</summary>
    public int texWidth, texHeight;

    /// <summary>
    /// Leaves kind at the enumeration's zero value, so a solid paint depends on
    /// PaintSourceKind.Solid being that value.
    /// </summary>
    public static TextPaint Solid(Color32 color) =>
        new() { color = color, mapping = PaintMapping.Block, projection = PaintProjection.Default };

    /// <summary>White for what is no colour.</summary>
    public static TextPaint FromLiteral(ReadOnlySpan<char> token) => Solid(ColorParsing.TryParse(token, out var color) ? color : White);

    /// <summary>
    /// Replaces what a swatch may leave open: an Inherit mapping becomes Block, and a scale that is
    /// not above 0, NaN included, becomes 1. Any source kind but the three that can be drawn
    /// throws.
    /// </summary>
    public static TextPaint FromSwatch(in PaintSwatch swatch)
    {
        var (source, authored) = (swatch.paint.source, swatch.paint.projection);
        if (source.kind is not (PaintSourceKind.Solid or PaintSourceKind.Gradient or PaintSourceKind.Texture))
            throw new ArgumentOutOfRangeException(nameof(swatch), source.kind, "Unknown paint source kind.");
        var color = (Color32)source.color;
        return new()
        {
            kind = source.kind,
            // A tint that nobody has set must not hide the paint.
            color = color.A == 0 && source.kind != PaintSourceKind.Solid ? White : color,
            gradient = source.gradient,
            texture = source.texture,
            blend = PaintInherit.Resolved(swatch.paint.blend),
            mapping = swatch.mapping == PaintMapping.Inherit ? PaintMapping.Block : swatch.mapping,
            projection = authored with
            {
                kind = PaintInherit.Resolved(authored.kind),
                fit = PaintInherit.Resolved(authored.fit),
                spread = PaintInherit.Resolved(authored.spread),
                scale = authored.scale > 0 ? authored.scale : 1,
            },
        };
    }

    /// <summary>The swatch of that name as it is now, else the colour.</summary>
    public static TextPaint Resolve(string? token, INamedCatalog<PaintSwatch>? swatches) =>
        token is [not '#', ..] && swatches is not null && swatches.TryGet(token, out var swatch) ? FromSwatch(swatch) : FromLiteral(token);

    /// <summary>
    /// A null catalog or an unknown name makes a swatch reference fall back to reading its name as
    /// a colour, and then to white.
    /// </summary>
    public static TextPaint Resolve(in PaintRef reference, INamedCatalog<PaintSwatch>? swatches) => reference.kind switch
    {
        PaintRefKind.Swatch => Resolve(reference.swatch, swatches),
        PaintRefKind.Color => Solid(reference.color),
        _ => Solid(White),
    };

    /// <summary>
    /// A texture needs texWidth and texHeight set beforehand; they stay 0 on a paint that comes
    /// straight from FromSwatch.
    /// </summary>
    public readonly PaintFrame BuildFrame(Rect bounds) => kind == PaintSourceKind.Texture
        ? PaintProjectionMath.BuildTextureFrame(projection, bounds, texWidth, texHeight)
        : PaintProjectionMath.BuildGradientFrame(projection, bounds);

    /// <summary>
    /// Multiplies into the present colour, so repeated calls compound.
    /// </summary>
    public void ApplyTint(Color32 tint) => color = Color32.Multiply(color, tint);

    /// <summary>Reads six parameters; the values stand in for those that are missing.</summary>
    public void ApplyProjection(
        ref ParameterReader reader, PaintMapping mapping, PaintProjectionKind shape, PaintFit fit, float angle, float scale, Vector2 offset)
    {
        // Each argument serves as its own fallback and is then overwritten. The order of the reads
        // is the order of the places in markup.
        reader.NextEnum(out mapping, mapping);
        reader.NextEnum(out shape, shape);
        reader.NextEnum(out fit, fit);
        reader.NextFloat(out angle, angle);
        reader.NextFloat(out scale, scale);
        reader.NextVector2(out offset, offset);
        ApplyProjection(mapping, shape, fit, angle, scale, offset);
    }

    /// <summary>Here and below, Inherit and NaN leave what the paint has.</summary>
    public void ApplyProjection(PaintMapping mapping, PaintProjectionKind shape, PaintFit fit, float angle, float scale, Vector2 offset)
    {
        if (mapping != PaintMapping.Inherit) this.mapping = mapping;
        ApplyProjectionDetails(shape, fit, angle, scale, offset);
    }

    /// <summary>
    /// A scale of 0 or less becomes 1, but NaN fails that test and passes through as unset: over a
    /// paint scaled by 2, 0 gives 1 and NaN keeps 2. Spread goes in as Inherit, so it is left to
    /// ApplySpread.
    /// </summary>
    public void ApplyProjectionDetails(PaintProjectionKind shape, PaintFit fit, float angle, float scale, Vector2 offset) =>
        projection = PaintInherit.Overlaid(
            projection, new() { kind = shape, fit = fit, spread = PaintSpread.Inherit, angle = angle, scale = scale <= 0 ? 1 : scale, offset = offset });

    public void ApplyBlend(LayerBlend value)
    {
        if (value != LayerBlend.Inherit) blend = value;
    }

    public void ApplySpread(PaintSpread value)
    {
        if (value != PaintSpread.Inherit) projection.spread = value;
    }
}
