namespace Zarnock.Game.Events.Duels;

public static class DuelTowersConstants
{
    public const string EventName = "DuelTowers";

    /// <summary>In front of what the event reports of its failures.</summary>
    public const string LogFormat = "[DUELS]";

    /// <summary>Of its announcement, among the popups of the menu.</summary>
    public const int EventPanelPriority = 37;

    /// <summary>How the analytics call the event.</summary>
    public const string Placement = "duel_event";
}
