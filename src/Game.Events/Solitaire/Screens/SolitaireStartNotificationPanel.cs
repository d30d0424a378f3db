namespace Zarnock.Game.Events.Solitaire;

/// <summary>Tells that the event has begun, and of its gift.</summary>
public sealed class SolitaireStartNotificationPanel : PictureInvitationPanel
{
    public string EventId => Data?.EventId ?? "";
}
