using Halvane;
using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>The card of something that is had once, and then leaves the shop.</summary>
public abstract class IapLastingProductWidget : IapBaseShopProductWidget
{
    [Wired] internal Glyphora m_daysCountText = null!;

    protected override void BuyResult(bool result)
    {
        base.BuyResult(result);
        if (!result) return;
        HideWidget();
        Node.Destroy();
    }
}
