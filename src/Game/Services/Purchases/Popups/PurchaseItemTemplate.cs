using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

/// <summary>A picture and an amount on a pale ground, over the button. Two of them fit side by side in a popup.</summary>
abstract class PurchaseItemTemplate<T>(Color iconColor) : Template<T> where T : BasePurchaseItemWidget, new()
{
    public const float Height = 430, Gap = 24;

    protected override Node Build(T item)
    {
        item.m_purchaseItemSizeData =
        [
            new(EPurchaseItemSize.Full, new(780, Height), new(160), new(-140, 0), new(320, 110), new(120, 0), new(780, 160)),
            new(EPurchaseItemSize.Small, new(378, Height), new(130), new(0, 42), new(330, 80), new(0, -70), new(378, 160)),
        ];
        item.m_iconImage = new Image { Color = iconColor, PreservesAspect = true, RaycastTarget = false };
        return new("Offer", rect: UiRect.Box(780, Height))
        {
            item,
            Kit.Box(UiRect.Row(244), Kit.Paper, Kit.CardCorner,
                new Node("Icon", rect: UiRect.Box(160, 160)) { item.m_iconImage },
                Kit.Text("", 76, out item.m_countText, FontWeight.ExtraBold, rect: item.m_counterTransform = UiRect.Box(320, 110)).OneLine()),
            new Node("Pay", rect: item.m_buttonContainer = UiRect.Box(780, 160, 0, Kit.ButtonEdge, Anchor.Bottom)),
        };
    }
}

/// <summary>For pictures with colours of their own.</summary>
sealed class PurchaseItemTemplate() : PurchaseItemTemplate<BasePurchaseItemWidget>(Color.White);
