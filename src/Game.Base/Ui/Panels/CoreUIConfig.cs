namespace Zarnock.Game.Ui.Panels;

public sealed class CoreUIConfig
{
    /// <summary>How long a short notice stays.</summary>
    public float NotificationLifeTimeSeconds { get; set; } = 2;
}
