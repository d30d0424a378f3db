namespace Zarnock.Game.Events.Duels;

public static class DuelTowersConstants
{
    public const string EventName = "DuelTowers";

    /// <summary>Stands before each failure that the event reports.</summary>
    public const string LogFormat = "[DUELS]";

    /// <summary>The place of its announcement among the popups of the menu.</summary>
    public const int EventPanelPriority = 37;

    /// <summary>How the analytics call the event.</summary>
    public const string Placement = "duel_event";
}
