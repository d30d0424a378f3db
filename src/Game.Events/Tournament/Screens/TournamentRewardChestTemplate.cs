using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Fills a stage that is about 640 high.</summary>
sealed class TournamentRewardChestTemplate(string picture) : Template<TournamentRewardChestWidget>
{
    protected override Node Build(TournamentRewardChestWidget widget) => new("Chest", rect: UiRect.Fill())
    {
        widget,
        (widget.m_chest = ContestKit.Picture(picture, UiRect.Box(380, 380, 0, 6))),
        Kit.Text("", 60, out widget.m_placeText, FontWeight.ExtraBold, rect: UiRect.Row(84, 36, 0)),
        RewardTemplates.Chain(UiRect.Box(0, 0), out widget.m_rewardWidget),
    };
}
