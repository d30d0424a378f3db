using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.ThematicForCurrency;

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
