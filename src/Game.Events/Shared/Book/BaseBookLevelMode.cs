using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Shared;

// What the levels of all kinds of picture books have in common.

public abstract class BaseBookLevelModeInfo(BaseBookEventController books, string bundleName) : ILevelModeInfo
{
    ThematicsEventStorageData Current => books.Current;

    public int GetAllCompletedLevelsCount() => books.Storage.AllCompletedLevelsCount;
    public int GetAttemptsNumber() => Current.AttemptsCount;
    public int GetCurrentLevelNumber() => Current.CurrentLevelNumber;
    public int GetCurrentThemeNumber() => Current.CurrentLevelNumber;
    public int GetLevelThemeSerialNumber() => books.Storage.AllCompletedLevelsCount + 1;
    public int GetCompletedLevelsCountInChain() => Current.CurrentLevelIndex.Value;
    public string GetThemeName() => books.Storage.CurrentLevelsEventName;
    public string GetBundleName() => bundleName;
    public string GetConfigName() => books.GetConfigName() ?? "";
    public string GetLevelGameplayTitle() => Terms.Translate("Level N", books.GetCurrentLevelInChapter());
    public int GetAttemptsAndRevivesCount() => Current.AttemptsCount + Current.RevivesCount;
}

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
