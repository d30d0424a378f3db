/*
 * Builds the prize of one place from a chest that wears the given picture, a text for the place
 * and the chain of rewards, and wires them to the widget.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Fills a stage that is about 680 high.</summary>
sealed class TournamentRewardChestTemplate(string picture) : Template<TournamentRewardChestWidget>
{
    protected override Node Build(TournamentRewardChestWidget widget)
    {
        var chest = (widget.m_chest = new()).BuildChest();
        widget.m_chest.Wear(picture);
        // Raises the chest's lower edge by 40, towards the place's text.
        chest.Rect!.OffsetMin = new(0, 40);
        return new("Prize", rect: UiRect.Fill())
        {
            widget, chest,
            Kit.Text("", 60, out widget.m_placeText, FontWeight.ExtraBold, rect: UiRect.Row(84, 28, 0)),
            RewardTemplates.Chain(UiRect.Box(0, 0), out widget.m_rewardWidget),
        };
    }
}
