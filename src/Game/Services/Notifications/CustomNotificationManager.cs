using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>Reminds the player of the game while it is closed.</summary>
[Unfinished("nothing is scheduled yet")]
public sealed class CustomNotificationManager
{
    /// <summary>This device can show reminders.</summary>
    public bool IsAvailable { get; internal set; }

    public bool IsActive { get; set; }
}
