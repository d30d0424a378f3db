namespace Zarnock.Game.Flow;

/// <summary>Settings hold the numbers.</summary>
public enum RevivePopupType
{
    Timer = 0,
    StreakTournaments = 1,
    Fireworks = 2,
    Revive = 3,
    Restart = 4,
}

public sealed class RevivePopupSettings
{
    public RevivePopupType PopupType { get; set; }

    /// <summary>Those with a negative one come last, however many there are before them.</summary>
    public int Order { get; set; }
}

public sealed class ReviveRemoteData
{
    /// <summary>Several offers, one after another, in place of a single popup.</summary>
    public bool NewReviveEnabled { get; set; }
    public int PopupsLimit { get; set; } = 3;
    public int ReviveTimerSeconds { get; set; } = 5;

    /// <summary>Who turns the countdown down so often is spared it for a while.</summary>
    public int CountDeclineReviveToSkipTimer { get; set; } = 3;
    public int SkipTimerDurationMinutes { get; set; } = 30;

    /// <summary>The offer really ends with its countdown.</summary>
    public bool UseHonestRevive { get; set; } = true;
    public RevivePopupSettings[]? PopupSettings { get; set; }
}
