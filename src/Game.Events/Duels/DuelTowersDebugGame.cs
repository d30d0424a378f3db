/*
 * Debug page that moves the stored run to a chosen tower and floor, gives the opponent points and
 * changes its pace. Each move goes through MoveTo, which sets both zero-based indexes, brings the
 * count of completed levels in line with them and saves. Points go through the event controller to
 * the bot, so they reach the score in the same way as points it has earned.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using CategoryAttribute = System.ComponentModel.CategoryAttribute;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersDebugGameController(Container container) : BaseModuleDebugController<DuelTowersDebugGame>(container);

public sealed class DuelTowersDebugGame : BaseModuleDebug
{
    const string Section = "DUEL TOWER";

    [Inject] readonly DuelTowersStorageModel m_storage = null!;
    [Inject] readonly DuelTowersEventBundleProvider m_bundles = null!;
    [Inject] readonly DuelTowersEventController m_controller = null!;

    [Category(Section), Sort(1)]
    public int CurrentBundleIndex
    {
        get => m_storage.ProgressData.CurrentBundleIndex;
        set => MoveTo(Math.Clamp(value, 0, LastTower), CurrentLevelIndex);
    }

    [Category(Section), Sort(2)]
    public int CurrentLevelIndex
    {
        get => m_storage.ProgressData.CurrentLevelIndex;
        set => MoveTo(CurrentBundleIndex, Math.Clamp(value, 0, LastFloorOf(CurrentBundleIndex)));
    }

    [Category(Section), Sort(3)] public int BotPointsToAdd { get; set; }

    [Category(Section), Sort(5)]
    public float BotSpeedMultiplier
    {
        get => m_storage.BotDebugSpeedMultiplier;
        // This multiplies the opponent's waits, so a smaller value makes it faster: 0.5 halves
        // each wait, beginning with the next move that is planned.
        set => m_storage.BotDebugSpeedMultiplier = value;
    }

    int LastTower => Math.Max(m_bundles.GetMaxBundlesCount() - 1, 0);

    [Category(Section), Sort(4)] public void AddBotPoints() => m_controller.AddBotPoints(BotPointsToAdd);

    [Category(Section), Sort(6)] public void SetPreCompletedState() => MoveTo(LastTower, LastFloorOf(LastTower));

    /// <summary>
    /// One past the last floor, which means that all floors of the last tower are won. If it has 5
    /// floors, this sets floor 5, while the pre-completed state sets floor 4.
    /// </summary>
    [Category(Section), Sort(7)] public void SetCompletedState() => MoveTo(LastTower, m_bundles.GetLevelsCount(LastTower));

    int LastFloorOf(int tower) => Math.Max(m_bundles.GetLevelsCount(tower) - 1, 0);

    void MoveTo(int tower, int floor)
    {
        (m_storage.ProgressData.CurrentBundleIndex, m_storage.ProgressData.CurrentLevelIndex) = (tower, floor);
        // The count runs through all towers below, not just the present one. With towers of 5 and
        // 7 floors, tower 2 and floor 3 give 5 + 7 + 3 = 15.
        m_storage.Data.CompletedLevelsCountInBundle = m_bundles.AuthorBundles.Take(tower).Sum(below => below.Levels.Count) + floor;
        m_storage.Save();
    }
}
