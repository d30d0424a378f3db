using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Shared;

/// <summary>Keeps a book's progress as its levels end. Each that is won is one of the event's currency.</summary>
public abstract class BaseBookEndGameController<TWinPanel>(UIManager uiManager, BaseBookEventController books, EventsStorageModel events, User user)
    : BaseEndgameController where TWinPanel : BaseWinPanel
{
    [Inject] readonly IStatisticsThematicsEventCompletedListener m_statistics = null!;
    [Inject] readonly AnalyticsProvider m_analytics = null!;

    /// <summary>The levels of books have figures of their own.</summary>
    public override void ReportCompletion(StatisticsLevelCompletedData data)
    {
        m_analytics.SendCompletedLevelEvent(data.LevelData);
        m_statistics.ThematicsLevelCompleted(data);
    }

    public override void ReviveGame()
    {
        base.ReviveGame();
        books.Current.RevivesCount++;
        books.SaveStorage();
    }

    public override void CompleteLevel()
    {
        var (book, eventName) = (books.Current, books.GetCurrentThematicsEventName());
        var next = ++book.CurrentLevelIndex.Value;
        book.AttemptsCount = book.RevivesCount = 0;
        books.Storage.AllCompletedLevelsCount++;
        events.Data.AddCounterCurrency(eventName, 1);
        books.SaveStorage();

        var bundles = user.Data.LevelsData.BundlesProgress;
        bundles.TryAdd(eventName, new() { BundleId = eventName });
        bundles[eventName].CurrentLevelIndex.Value = next;
        bundles[eventName].CompletedLevels.Add(next);
        user.Save();
    }

    protected override void ShowWinPanel(BaseWinPanelPanelData data) => uiManager.ShowPanel<TWinPanel>(data);
}
