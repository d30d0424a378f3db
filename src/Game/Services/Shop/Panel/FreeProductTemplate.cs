/*
 * Builds the card of the free product on top of the common one, adding a box with the time left to
 * wait and a row of rewards, and wires both into the widget.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class FreeProductTemplate : ProductTemplate<IapFreeProductWidget>
{
    protected override Node Build(IapFreeProductWidget widget)
    {
        var card = base.Build(widget);
        widget.m_cooldownWidget = new();
        // The box takes the same rectangle as the button, so the timer appears where the player
        // would otherwise press.
        var wait = Kit.Box(ButtonRect, Kit.Track, Kit.ButtonCorner, Kit.Text("", 42, out widget.m_cooldownWidget.m_timerText, FontWeight.SemiBold, Kit.SoftInk));
        wait.Add(widget.m_cooldownWidget);
        card.Add(wait);
        card.Add(RewardTemplates.Row(PictureRect, out widget.m_rewardWidget));
        return card;
    }

    protected override Node BuildButton(IapFreeProductWidget widget) => Kit.MainButton(ButtonRect, out _, Kit.ButtonText("shop.take", size: 46));
}
