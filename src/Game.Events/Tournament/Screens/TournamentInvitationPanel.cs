/*
 * Invites the player to the tournament with a picture of the podium and its prizes, and reports
 * each showing.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Tournament;

public sealed class TournamentInvitationPanel : PictureInvitationPanel
{
    [Inject] TournamentAnalyticsProvider Analytics { get; set; } = null!;

    protected override int EventPanelPriority => 80;

    protected override void ShowEvent(EventStorageData data, bool isNew)
    {
        base.ShowEvent(data, isNew);
        // Sent whether or not the event is new, so repeated invitations count too.
        Analytics.SendTournamentEvent(data, TournamentReports.PopupShow);
    }
}

sealed class TournamentInvitationPanelTemplate : Template<TournamentInvitationPanel>
{
    /// <summary>
    /// Gold hangs highest in the middle, silver lower on the left and bronze lowest on the right,
    /// at 30, 130 and 166 below the top edge.
    /// </summary>
    protected override Node Build(TournamentInvitationPanel panel) => panel.Build(Kit.Box(UiRect.Box(100, 520), Color.Hex("F6DFB2"), 40,
        ContestKit.Picture("podium", UiRect.Box(640, 343, 0, 24, Anchor.Bottom)),
        ContestKit.Picture("prize-gold", UiRect.Box(170, 170, 0, -30, Anchor.Top)),
        ContestKit.Picture("prize-silver", UiRect.Box(130, 130, -214, -130, Anchor.Top)),
        ContestKit.Picture("prize-bronze", UiRect.Box(130, 130, 214, -166, Anchor.Top))));
}
