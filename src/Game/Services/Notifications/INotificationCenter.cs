namespace Zarnock.Game.Services;

/// <param name="FireTime">By the local clock.</param>
/// <param name="IntentData">Comes back with it when the player follows it.</param>
public sealed record Notification(string Title, string Text, DateTime FireTime, string IntentData);

/// <summary>Tells the player something while the game is in the background.</summary>
public interface INotificationCenter
{
    bool IsAllowed { get; }

    /// <summary>The one by which the player came back, if any.</summary>
    Notification? OpenedBy { get; }

    Task<bool> RequestPermission();

    /// <summary>Gives its id.</summary>
    int Send(Notification notification);

    /// <summary>Those that wait, and those that are shown.</summary>
    void CancelAll();
}
