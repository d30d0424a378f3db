/*
 * Scales red, green and blue through a diagonal matrix, without reading the tint's own alpha.
 */
using Zarnock.Engine;

namespace Halvane;

[TypeDescription("Multiplies colour by a tint colour.")]
public sealed partial class TintFilter : ColorFilter
{
    [StateProperty, Animatable] Color color = Color.White;

    public override ColorMatrix ToMatrix() => new(new(color.R, 0, 0, 0), new(0, color.G, 0, 0), new(0, 0, color.B, 0));
}
