using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

public class LosePanelData : UIPanelData
{
    /// <summary>The player does not want to play the level again.</summary>
    public Action? EventReturnToMenu { get; set; }
}

public sealed class RestartPanelData : LosePanelData;

/// <summary>Kept for its name: players meet the <see cref="RevivePopup"/>. Offers a lost level once more, for a video and for a short time.</summary>
public class LosePanel : UiPanel<LosePanelData>
{
    const string Placement = "level_revive";

    internal bool m_isReviveButtonSmall;
    [Wired] internal Button m_reviveSmallButton = null!, m_reviveDefaultButton = null!, m_closeButton = null!;
    [Wired] internal TimerWidget m_timerWidget = null!;

    bool m_isAnswered;

    [Inject] IAdsModule Ads { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] GameCoreConfig GameCoreConfig { get; set; } = null!;
    [Inject] ILevelResult LevelResult { get; set; } = null!;

    /// <summary>Whether the player has to watch a video first.</summary>
    protected virtual bool RestartNeedRv => true;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_isAnswered = false;
        m_reviveSmallButton.Node.ActiveSelf = m_isReviveButtonSmall;
        m_reviveDefaultButton.Node.ActiveSelf = !m_isReviveButtonSmall;
    }

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Report("offer_show_popup");
        m_timerWidget.ShowWidget(new TimerWidgetData { Seconds = GameCoreConfig.RetryTimerSeconds, EventTimerFinished = _ => OnReturnToMenu() });
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        m_timerWidget.HideWidget();
    }

    protected override void OnAwake()
    {
        m_reviveSmallButton.Clicked += OnRestartLevel;
        m_reviveDefaultButton.Clicked += OnRestartLevel;
        m_closeButton.Clicked += OnReturnToMenu;
    }

    protected virtual void OnRestartLevel()
    {
        if (!RestartNeedRv)
        {
            RestartLevel();
            return;
        }
        Report("offer_accept_popup");
        Ads.RewardedAdsModule.Watch(Placement, RestartLevel, cooldownId: "").Forget();
    }

    protected virtual void RestartLevel()
    {
        m_isAnswered = true;
        InvokeHidePanel();
        LevelResult.OnLevelRestart();
    }

    void OnReturnToMenu()
    {
        // The time can run out in the moment in which the player decides.
        if (m_isAnswered) return;
        m_isAnswered = true;
        if (RestartNeedRv) Report("offer_skip_popup");
        InvokeHidePanel();
        Data?.EventReturnToMenu?.Invoke();
    }

    void Report(string eventName) => Analytics.CustomEvent(eventName, new() { ["popup_name"] = Placement });
}

/// <summary>Kept for its name: players meet the <see cref="RestartPopup"/>. Offers a lost level once more, for nothing.</summary>
public sealed class RestartPanel : LosePanel
{
    protected override bool RestartNeedRv => false;
}
