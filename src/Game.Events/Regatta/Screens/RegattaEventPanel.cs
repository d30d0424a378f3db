using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Regatta;

/// <summary>The track: a lane for each boat, in the order of their places, and a chest at the end of those that win. It changes no place.</summary>
public sealed class RegattaEventPanel : CampaignEventPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_playButton = null!, m_infoButton = null!;
    [Wired] internal EventTimerWidget m_timerWidget = null!;
    [Wired] internal Glyphora m_goalText = null!;
    [Wired] internal Node m_itemsRoot = null!;
    [Wired] internal Button m_track = null!;

    /// <summary>How long the boats are looked at before the last panel comes.</summary>
    internal float m_unlockFieldDelay = 2;

    readonly List<RegattaRatingItemWidget> m_lanes = [];
    bool m_hasSailed;

    [Inject] RegattaDataModel Model { get; set; } = null!;
    [Inject] RegattaProvider Provider { get; set; } = null!;
    [Inject] RegattaController Controller { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;

    public override void HidePanel(bool hideInstant)
    {
        Tweens.Kill(this);
        m_timerWidget.OnTimerExpired -= ShowExpiredPanel;
        Ads.BannerAdsModule.DisplayBanner("Banner_main_menu");
        base.HidePanel(hideInstant);
    }

    protected override void InitializePanelElements()
    {
        Ads.BannerAdsModule.HideBanner();
        Controller.TryUpdateBots();
        var settings = Provider.GetRemoteData();
        m_goalText.SetText(Terms.Translate("regatta.goal", settings.ProgressCountToComplete, Provider.GetCountWinningPlaces()));
        m_timerWidget.Begin(Provider.GetEndDateTime());
        foreach (var participant in Model.GetSortedParticipants())
        {
            var lane = Container.Instantiate(Template.Of<RegattaRatingItemTemplate>(), m_itemsRoot);
            lane.Initialize(participant, m_lanes.Count + 1, settings);
            OnClick(lane.m_rewardItem.m_button, () => ToggleInfo(lane));
            m_lanes.Add(lane);
        }
        m_track.Clicked += () => ToggleInfo(null);

        if (Provider.IsRegattaCompleted())
        {
            // All three lead to the result.
            m_playButton.SetText(Terms.Translate("common.continue"));
            m_infoButton.Node.ActiveSelf = m_goalText.Node.ActiveSelf = false;
            OnClick(m_playButton, ShowExpiredPanel);
            OnClick(m_closeButton, ShowExpiredPanel);
            m_timerWidget.HideWidget();
            return;
        }

        OnClick(m_playButton, OnPlayButtonClick);
        OnClick(m_closeButton, OnCloseButtonClicked);
        OnClick(m_infoButton, OpenInfoPopup);
        m_timerWidget.OnTimerExpired += ShowExpiredPanel;
    }

    protected override bool NeedShowInfoPopup() => !Model.Data.IsInfoPanelShowed && !Provider.IsRegattaCompleted();

    /// <summary>The boats move only when nothing covers them.</summary>
    protected override void TutorialPanelClosed()
    {
        if (m_hasSailed) return;

        m_hasSailed = true;
        foreach (var lane in m_lanes) lane.PlayProgressAnimation(isFirstLook: !Model.Data.FirstLaunchAnimationShowed);
        foreach (var participant in Model.GetParticipants().Where(boat => boat.IsCompleted)) participant.NeedShowCompleteAnimation = false;
        Model.Data.FirstLaunchAnimationShowed = true;
        Model.Save();
        if (Provider.IsRegattaCompleted()) Tween.After(m_unlockFieldDelay, ShowExpiredPanel).SetId(this);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <param name="tapped">Null closes whatever is open.</param>
    void ToggleInfo(RegattaRatingItemWidget? tapped) => m_lanes.ForEach(lane => lane.m_rewardItem.ToggleInfo(isTapped: lane == tapped));
}
