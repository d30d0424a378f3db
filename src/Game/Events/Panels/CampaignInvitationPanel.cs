using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

/// <summary>
/// Invites to an event that is played in the campaign. It says all that the event's own panel would, so the player goes on to the next level.
/// </summary>
public abstract class CampaignInvitationPanel : PictureInvitationPanel
{
    [Inject] NextCampaignLevel NextLevel { get; set; } = null!;

    protected override void ShowEvent(EventStorageData data, bool isNew)
    {
        base.ShowEvent(data, isNew);
        m_goButton.SetText(Terms.Translate("Play"));
        m_timerWidget.OnTimerExpired += OnTimeUp;
    }

    protected override void OnGoClick() => NextLevel.Start(OnClosePanel);

    /// <summary>There is nothing left to play for.</summary>
    void OnTimeUp()
    {
        if (State is PanelState.Showing or PanelState.Show) OnCloseClick();
    }
}
