using Zarnock.Game.Rewards;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Albums;

public sealed class AlbumCategorySettings
{
    public string Id { get; set; } = "";

    /// <summary>For so many days of a run its last card comes out of no pack.</summary>
    public int CompleteCategoryDaysDelay { get; set; }

    public List<LocalizedText> CategoryNameLocalization { get; set; } = [];
    public List<AlbumCardInfo> Cards { get; set; } = [];
    public List<RewardData> Rewards { get; set; } = [];
}

public sealed class AlbumCardInfo
{
    /// <summary>Also the name of its picture.</summary>
    public string Id { get; set; } = "";

    public int StarsCount { get; set; }
}
