/*
 * Settles settings that were left open. Overlaid merges an upper projection onto a lower one part
 * by part, and the Resolved methods turn an Inherit that is still left into a concrete default,
 * which code such as PaintProjectionMath.BuildFrame needs for the kind.
 */
using System.Numerics;

namespace Halvane;

/// <summary>Settings that leave a decision to the layer below.</summary>
public static class PaintInherit
{
    /// <summary>The number of every Inherit.</summary>
    public const int None = -1;

    public static PaintProjectionKind Resolved(PaintProjectionKind kind) => kind == PaintProjectionKind.Inherit ? PaintProjectionKind.Linear : kind;
    public static PaintFit Resolved(PaintFit fit) => fit == PaintFit.Inherit ? PaintFit.Stretch : fit;
    public static PaintSpread Resolved(PaintSpread spread) => spread == PaintSpread.Inherit ? PaintSpread.Clamp : spread;
    public static LayerBlend Resolved(LayerBlend blend) => blend == LayerBlend.Inherit ? LayerBlend.Normal : blend;

    /// <summary>
    /// A default projection is not an empty overlay: its zeros mean Linear, Stretch, Clamp, angle 0
    /// and scale 0, and replace what is below.
    /// </summary>
    public static PaintProjection Overlaid(in PaintProjection authored, in PaintProjection over) => new()
    {
        kind = over.kind == PaintProjectionKind.Inherit ? authored.kind : over.kind,
        fit = over.fit == PaintFit.Inherit ? authored.fit : over.fit,
        spread = over.spread == PaintSpread.Inherit ? authored.spread : over.spread,
        angle = Overlaid(authored.angle, over.angle),
        scale = Overlaid(authored.scale, over.scale),
        offset = new Vector2(Overlaid(authored.offset.X, over.offset.X), Overlaid(authored.offset.Y, over.offset.Y)),
    };

    /// <summary>
    /// NaN plays the part of Inherit for numbers, as 0 is a real angle or offset.
    /// </summary>
    static float Overlaid(float authored, float over) => float.IsNaN(over) ? authored : over;
}
