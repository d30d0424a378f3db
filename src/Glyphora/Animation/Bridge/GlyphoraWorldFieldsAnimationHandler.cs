/*
 * Adds sorting order, sorting layer and shadow casting to the fields the base class watches, and
 * has the world text raise its sorting change when one of them differs.
 */
namespace Halvane;

[TypeGroup("Component Fields"), TypeDescription("GlyphoraWorld fields, plus sorting order, layer, and shadow casting.")]
public sealed class GlyphoraWorldFieldsAnimationHandler : GlyphoraFieldsAnimationHandler
{
    (int, int, bool) sorting;

    /// <summary>
    /// Other hosts give the default each time, so they never differ and never reach the cast in
    /// OnDiff.
    /// </summary>
    static (int, int, bool) SortingOf(GlyphoraBase host) => host is GlyphoraWorld world ? (world.SortingOrder, world.SortingLayerID, world.CastShadows) : default;

    protected override void OnBind(GlyphoraBase host)
    {
        base.OnBind(host);
        sorting = SortingOf(host);
    }

    protected override void OnDiff(GlyphoraBase host)
    {
        base.OnDiff(host);
        if (sorting == SortingOf(host)) return;
        sorting = SortingOf(host);
        ((GlyphoraWorld)host).RaiseSortingChanged();
    }
}
