/*
 * Holds the colours of towers and opponents, by the state of the tower.
 * DuelTowersBotIconsContainer reads the opponents' list from JSON and finds an entry by icon id;
 * the entry's GetStand then picks the colours for a state. Towers have one
 * DuelTowersAuthorBundleVisualData for each state instead.
 */
using Zarnock.Engine;
using Zarnock.Game.Flow.Palettes;

namespace Zarnock.Game.Events.Duels;

/// <summary>
/// The numbers are explicit, so reordering the names doesn't change what a stored number means. The
/// same states choose the suffix of a portrait's name in DuelTowersEventBundleProvider.
/// </summary>
public enum EDuelTowersBundleState
{
    Selected = 0,
    Completed = 1,
    Locked = 2,
}

/// <summary>The colours of a tower in one state.</summary>
public sealed class DuelTowersAuthorBundleVisualData
{
    /// <summary>
    /// Selected when nothing sets it, as that is the value 0.
    /// </summary>
    public EDuelTowersBundleState State { get; set; }
    public Color BackgroundColor { get; set; } = Color.White;
    public Color TileColor { get; set; } = Color.White;
    public Color LevelsBackgroundColor { get; set; } = Color.White;
    public Color LevelsShadowColor { get; set; } = Color.White;
    public Color TitleOutlineColor { get; set; } = Color.White;
    public Color TitleBackgroundColor { get; set; } = Color.White;
    public Color FlagOutlineColor { get; set; } = Color.White;
    public Color FlagBackgroundColor { get; set; } = Color.White;
}

/// <summary>The colours of one opponent.</summary>
public sealed class DuelTowersBotIconsVisualData
{
    /// <summary>
    /// The key for GetVisualData, compared exactly and with regard to case.
    /// </summary>
    public string IconId { get; set; } = "";
    public DuelTowersBotStandVisualData CompletedState { get; set; } = new();
    public DuelTowersBotStandVisualData CurrentState { get; set; } = new();
    public DuelTowersBotStandVisualData LockedState { get; set; } = new();
    public Color AvatarBackgroundColor { get; set; } = Color.White;
    public Color AvatarBackgroundInLevelColor { get; set; } = Color.White;
    public Color BubbleCircleColor { get; set; } = Color.White;

    /// <summary>
    /// Selected has no arm of its own and takes CurrentState through the default, as would a number
    /// outside the enum. A new state would silently do the same until it gets an arm.
    /// </summary>
    public DuelTowersBotStandVisualData GetStand(EDuelTowersBundleState state) => state switch
    {
        EDuelTowersBundleState.Completed => CompletedState,
        EDuelTowersBundleState.Locked => LockedState,
        _ => CurrentState,
    };
}

/// <summary>What an opponent stands on.</summary>
public sealed class DuelTowersBotStandVisualData
{
    public Color StandTopColor { get; set; } = Color.White;
    public Color StandBottomColor { get; set; } = Color.White;
    public Color DifficultyTextColor { get; set; } = Color.White;
}

/// <summary>The colours of all opponents. They come with their portraits, as JSON.</summary>
public sealed class DuelTowersBotIconsContainer(List<DuelTowersBotIconsVisualData> icons)
{
    /// <summary>
    /// JSON that reads as null gives an empty container, in which each lookup finds nothing.
    /// </summary>
    public static DuelTowersBotIconsContainer Read(string json) => new(PaletteJson.Read<List<DuelTowersBotIconsVisualData>>(json) ?? []);

    /// <summary>
    /// Searches from the front, so the first of two entries with the same id wins; null when there
    /// is none.
    /// </summary>
    public DuelTowersBotIconsVisualData? GetVisualData(string iconId) => icons.Find(icon => icon.IconId == iconId);

    /// <summary>
    /// Writes the bare list, the same shape that Read expects.
    /// </summary>
    public string ConvertToJson() => PaletteJson.Write(icons);
}
