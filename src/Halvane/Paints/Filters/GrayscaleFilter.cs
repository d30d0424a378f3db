/*
 * Gives all three channels the same weighted sum of the colour.
 */
namespace Halvane;

[TypeDescription("Desaturates fully to grey.")]
public sealed class GrayscaleFilter : ColorFilter
{
    public override ColorMatrix ToMatrix() => LumaProjection;
}
