/*
 * Builds the nodes of a currency reward and hands their parts to the fields of the item, which
 * then fills and animates them. One class serves several kinds of currency: the icon, the optional
 * term and the card come from the constructor.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <param name="name">The term that stands in place of an amount.</param>
sealed class RewardItemTemplate<T>(string icon, string? name, bool onCard) : Template<T> where T : CurrencyRewardItemWidget, new()
{
    protected override Node Build(T item)
    {
        var picture = Kit.Icon(icon, UiRect.Box(190, 190, 0, 46), Color.White);
        item.m_iconImage = picture.GetComponent<Image>()!;
        // Without a term the item keeps the format it already has.
        if (name is not null) item.m_rewardFormat = name;
        var card = onCard ? Kit.Plate(UiRect.Fill(), Kit.CardColor, Kit.PaperEdge, Kit.ButtonEdge, Kit.CardCorner) : null;
        item.m_cardSource = card?.GetComponent<Shape>();
        // The card comes first, so that the picture and the text lie over it. A term gets size 42
        // instead of 72, because words need more room on the one line than an amount.
        item.m_scaleRoot = new("Look", rect: UiRect.Fill())
        {
            card is null ? [] : new[] { card },
            picture,
            Kit.Text("", name is null ? 72 : 42, out item.m_countText, FontWeight.ExtraBold, rect: UiRect.Row(96, 24, 0, left: 16, right: 16)).OneLine(),
        };
        return new("Reward", rect: UiRect.Box(BaseRewardItemWidget.Width, BaseRewardItemWidget.Height))
        {
            item,
            (item.m_canvasGroup = new CanvasGroup { BlocksRaycasts = false }),
            item.m_scaleRoot,
        };
    }
}
