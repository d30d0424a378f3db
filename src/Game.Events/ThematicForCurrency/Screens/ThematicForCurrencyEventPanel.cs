using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The book, and below it the ways to come by its currency.</summary>
public sealed class ThematicForCurrencyEventPanel : BookEventPanel<ThematicForCurrencyEventController>
{
    internal UIWidget[] m_widgetsToShow = [];

    bool m_hasShownPopups;

    [Inject] ThematicForCurrencyLifetimeController Lifetime { get; set; } = null!;
    [Inject] ThematicForCurrencyWelcomePackController WelcomePack { get; set; } = null!;
    [Inject] ThematicForCurrencyOfferController Offer { get; set; } = null!;
    [Inject] ThematicForCurrencyOfferUxFlowController OfferFlow { get; set; } = null!;

    public override void HidePanel(bool hideInstant)
    {
        OfferFlow.CancelShowingOfferPopup();
        base.HidePanel(hideInstant);
    }

    protected override void InitializePanelElements()
    {
        Lifetime.Adopt(Record);
        base.InitializePanelElements();
        foreach (var widget in m_widgetsToShow) widget.Initialize();
    }

    /// <summary>Who reads the rules again is not asked to buy again.</summary>
    protected override void TutorialPanelClosed()
    {
        base.TutorialPanelClosed();
        if (!m_hasShownPopups) ShowPopups(DestroyToken).Forget();
        m_hasShownPopups = true;
    }

    async Task ShowPopups(CancellationToken token)
    {
        await WelcomePack.ShowWelcomePack(token);
        if (State is PanelState.Showing or PanelState.Show) Offer.TryAutoShowOffer();
    }
}

/// <summary>A level that was begun goes on for nothing; a new one is paid for as it starts.</summary>
public sealed class ThematicForCurrencyEventModeWidget : BookEventModeWidget<ThematicForCurrencyEventController, ThematicForCurrencyRemoteEventLevelsLoader>
{
    [Wired] internal InfoPopupWidget m_levelLockedInfoPopup = null!;
    [Wired] internal ThematicForCurrencyStartLevelCounterPresenter m_startLevelCounterPresenter = null!;

    bool m_mustPay;

    [Inject] IThematicForCurrencyLevelPurchasing Purchasing { get; set; } = null!;
    [Inject] LevelConfigController LevelConfigController { get; set; } = null!;
    [Inject] SaveLevelsController SaveLevels { get; set; } = null!;

    public bool IsLevelBegun =>
        LevelsExists() && LevelConfigController.GetCurrentLevelData(LevelMode) is { } level && SaveLevels.IsExistSaveLevelData(level.GetLevelId());

    protected override bool CanStartLevel()
    {
        m_mustPay = !IsLevelBegun;
        if (!m_mustPay || Purchasing.IsLevelAvailableToPurchase()) return true;
        if (m_levelLockedInfoPopup.IsShowing.CurrentValue) m_levelLockedInfoPopup.Hide();
        else m_levelLockedInfoPopup.Show();
        return false;
    }

    protected override void OnStarting()
    {
        // The price must not turn red as it is paid.
        m_startLevelCounterPresenter.FreezeView(true);
        if (m_mustPay) Purchasing.TryPurchaseLevel();
    }
}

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
    protected override BaseEventLevelModeWidget ModeWidget() => new ThematicForCurrencyEventModeWidget();
    protected override NoLevelsRootBaseWidget NoLevels() => new NoThematicForCurrencyLevelsRootWidget();

    protected override BaseModeStartButtonWidget StartButton() =>
        new ThematicForCurrencyEventModeStartButtonWidget { m_levelMode = ELevelMode.ThematicForCurrencyEvent };

    protected override IEnumerable<Node> Additions(ThematicForCurrencyEventPanel panel)
    {
        var (levels, offer) = ((ThematicForCurrencyEventModeWidget)panel.m_levelModeWidget, new ThematicForCurrencyOfferButtonPresenter());
        levels.m_startButtonWidget.Node.FindName("Face")!.Add(
            ThematicForCurrencyStartLevelCounterPresenter.Create(UiRect.Box(190, 76, -26, anchor: Anchor.Right), levels));
        Node[] additions =
        [
            ThematicForCurrencyFreeRewardPresenter.Create(Place(-270), out var gift),
            ThematicForCurrencyMenuCounterPresenter.Create(Place(0), out var wallet),
            offer.Build(Place(270)),
            EventKit.Bubble("sweets.too_few", UiRect.Box(880, 170, 0, 520, Anchor.Bottom), out levels.m_levelLockedInfoPopup),
        ];
        panel.m_widgetsToShow = [gift, wallet, offer, levels.m_startLevelCounterPresenter, levels.m_levelLockedInfoPopup];
        return additions;

        static UiRect Place(float x) => UiRect.Box(x == 0 ? 220 : 270, 84, x, 424, Anchor.Bottom);
    }
}
