using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyEventModeStartButtonWidget : BaseModeStartButtonWidget
{
    [Inject] ThematicForCurrencyEventController Books { get; set; } = null!;

    protected override int GetCurrentLevelNumber() => Books.GetCurrentLevelInChapter();
}

public sealed class NoThematicForCurrencyLevelsRootWidget : NoLevelsRootBaseWidget
{
    [Inject] ThematicForCurrencyRemoteEventLevelsLoader Levels { get; set; } = null!;

    protected override ChainBaseRemoteLevelsLoader BaseLoader => Levels;
}

sealed class ThematicForCurrencyEventPanelTemplate : BookPanelTemplate<ThematicForCurrencyEventPanel>
{
    const float PriceWidth = 190, PriceMargin = 26;

    protected override float Foot => 130;

    protected override float BesideNumber => PriceWidth + PriceMargin + 44;

    protected override BaseEventLevelModeWidget ModeWidget() => new ThematicForCurrencyEventModeWidget();
    protected override NoLevelsRootBaseWidget NoLevels() => new NoThematicForCurrencyLevelsRootWidget();

    protected override BaseModeStartButtonWidget StartButton() =>
        new ThematicForCurrencyEventModeStartButtonWidget { m_levelMode = ELevelMode.ThematicForCurrencyEvent };

    protected override IEnumerable<Node> Additions(ThematicForCurrencyEventPanel panel)
    {
        var (levels, offer) = ((ThematicForCurrencyEventModeWidget)panel.m_levelModeWidget, new ThematicForCurrencyOfferButtonPresenter());
        levels.m_startButtonWidget.Node.FindName("Face")!.Add(
            ThematicForCurrencyStartLevelCounterPresenter.Create(UiRect.Box(PriceWidth, 76, -PriceMargin, anchor: Anchor.Right), levels));
        Node[] additions =
        [
            new("Sweets", rect: UiRect.Row(84, 389, 0))
            {
                new RowLayout { Alignment = Anchor.Center, Spacing = 24 },
                ThematicForCurrencyFreeRewardPresenter.Create(UiRect.Box(270, 84), out var gift),
                ThematicForCurrencyMenuCounterPresenter.Create(UiRect.Box(220, 84), out var wallet),
                offer.Build(84),
            },
            EventKit.Bubble("sweets.too_few", UiRect.Box(880, 170, 0, 520, Anchor.Bottom), out levels.m_levelLockedInfoPopup),
        ];
        panel.m_widgetsToShow = [gift, wallet, offer, levels.m_startLevelCounterPresenter, levels.m_levelLockedInfoPopup];
        return additions;
    }
}
