/*
 * Offers a debug page for trying the formula of the rivals' progress with any numbers. BotProgress
 * is computed anew on each read from the inputs below it, and GetBotsProgress announces that it
 * should be read again. Another command logs what the player really won on recent days, the
 * history from which BotsProvider derives the expected levels.
 */
using System.ComponentModel;
using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Meta;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Events.Shared;

public sealed class BotsDebugInitializer(Container container) : BaseModuleDebugController<BotsDebug>(container);

/// <summary>Tries out how far a rival comes, and shows on what that is founded.</summary>
public sealed class BotsDebug : BaseModuleDebug
{
    const string Bots = "BOTS 2.0";

    [Inject] readonly BotsProvider m_bots = null!;
    [Inject] readonly UserSegmentationModel m_segmentation = null!;
    [Inject] readonly GameTime m_time = null!;

    /// <summary>
    /// The defaults give 0.5 to the power of 1, times 10, times 1: 5 levels. With a curve of 2 it
    /// is 0.25 times 10, so 2.5, which Math.Round takes to the even 2.
    /// </summary>
    [Category(Bots), Sort(0)] public string BotProgress =>
        m_bots.GetBotCompletedLevels(LevelsForSegmentation, EventProgressPercent, CurveCoefficient, BoostCoefficient).ToString(CultureInfo.InvariantCulture);

    /// <summary>How much of the event's time has passed, from 0 to 1.</summary>
    [Category(Bots), Sort(1)] public float EventProgressPercent { get; set; } = 0.5f;

    /// <summary>What the player is expected to win in that time.</summary>
    [Category(Bots), Sort(2)] public int LevelsForSegmentation { get; set; } = 10;

    [Category(Bots), Sort(3)] public float CurveCoefficient { get; set; } = 1;
    [Category(Bots), Sort(4)] public float BoostCoefficient { get; set; } = 1;
    [Category(Bots), Sort(6)] public int LevelsHistoryAnalysisDays { get; set; } = 7;

    /// <summary>
    /// The inputs raise no change of their own, so a new result has to be announced by hand.
    /// </summary>
    [Category(Bots), Sort(5)] public void GetBotsProgress() => OnPropertyChanged(nameof(BotProgress));

    [Category(Bots), Sort(7)]
    public void LogUserCompletedDaysHistory()
    {
        // Day 0 is today, so 7 covers today and the six days before. Days are taken in UTC, and
        // one without data is logged as 0.
        for (var daysAgo = 0; daysAgo < LevelsHistoryAnalysisDays; daysAgo++)
            Log.Info($"Количество пройденных уровней за {m_time.UtcNow.AddDays(-daysAgo):D}: {m_segmentation.GetLevelActivityData(daysAgo)?.CompletedLevels ?? 0}");
    }
}
