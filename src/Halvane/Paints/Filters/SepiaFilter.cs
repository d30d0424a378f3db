/*
 * Mixes fixed shares; red's sum to 1.351, so bright colours can exceed 1.
 */
namespace Halvane;

[TypeDescription("Warm aged-photo toning.")]
public sealed class SepiaFilter : ColorFilter
{
    public override ColorMatrix ToMatrix() => new(new(0.393f, 0.769f, 0.189f, 0), new(0.349f, 0.686f, 0.168f, 0), new(0.272f, 0.534f, 0.131f, 0));
}
