using Zarnock.Game.App;

namespace Zarnock.Game.Play;

public enum EAnnouncerType
{
    PassedLevel = 0,
    PassedLevelFirstTry = 1,
}

public sealed class AnnouncerDescriptionDataItem
{
    public EAnnouncerType Type { get; set; }

    /// <summary>The term of a text with a place for the percentage.</summary>
    public string MessageTextFormat { get; set; } = "";
}

public sealed class AnnouncerDescriptionData
{
    public List<AnnouncerDescriptionDataItem> AnnouncerDescriptionItems { get; set; } = [];
}

public sealed class AnnouncerConfig : RemoteConfig
{
    [RemoteIntFieldGrowthbook("announcer_passed_level")] internal int m_availableLevel = 6;
    internal int m_cooldownInMinutes;
    internal AnnouncerDescriptionData m_announcerDescriptionData = new();

    /// <summary>How many levels a player has solved before there is anything to tell.</summary>
    public int AvailableLevel => m_availableLevel;

    /// <summary>The least time between two announcements; 0 for none.</summary>
    public int CooldownInMinutes => m_cooldownInMinutes;

    public AnnouncerDescriptionDataItem? GetDescriptionData(EAnnouncerType type) =>
        m_announcerDescriptionData.AnnouncerDescriptionItems.Find(item => item.Type == type);
}
