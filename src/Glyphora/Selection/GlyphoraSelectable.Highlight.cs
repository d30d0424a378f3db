using Zarnock.Engine;

namespace Halvane;

[Unfinished("the selection isn't painted until texts have decorations")]
partial class GlyphoraSelectable
{
    RangeGeometryIndex? geometry;

    internal void RenderSelection()
    {
        if (geometry is null && subscribed is not null && !Selection.IsCollapsed) (geometry = RangeGeometryIndex.For(subscribed)).Retain(exactGlyphs: false);
    }

    void DisposeSelectionLayer()
    {
        geometry?.Release(exactGlyphs: false);
        geometry = null;
    }
}
