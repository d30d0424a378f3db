using Newtonsoft.Json;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Turns solved letters into points, credits them when their level is won, and ranks the player among the rivals of the week.</summary>
public sealed class WeeklyTournamentModule(
    WeeklyTournamentModel model, WeeklyTournamentBotsController bots, WeeklyTournamentProvider provider, WeeklyTournamentAnalytics analytics,
    IComboModuleCore combo, PopupStackManager popups, SignalBus signals, GameHost host)
    : IPreLoadInit, ITutorial, ICachedSettingsLogger, ILateDisposable, IContestPoints
{
    readonly ReactiveProperty<bool> m_isTournamentActive = new();
    readonly CompositeDisposable m_subscriptions = [];

    /// <summary>The points of a level that counts as lost for now.</summary>
    (string LevelId, int Score) m_heldAside = ("", 0);

    public int Order => 10;

    /// <summary>Letters are being counted.</summary>
    public ReadOnlyReactiveProperty<bool> IsTournamentActive => m_isTournamentActive;

    public bool IsActive => m_isTournamentActive.Value;
    public int Score => model.Player.Score;

    string IContestPoints.RewardId => EventsConstants.EventsNames.WeeklyTournament;
    bool IContestPoints.IsRunning => IsActive;
    int IContestPoints.Points => Score;

    WeeklyTournamentStorageData Stored => model.Data;

    public void PostLoadInit()
    {
        if (!provider.IsTournamentHasShown || !provider.IsTournamentActive) return;
        Initialize();
        model.Save();
    }

    public void Initialize()
    {
        StopListening();
        signals.Listen<LetterDecryptSignal>(m_subscriptions, OnLetterDecrypted);
        signals.Listen<LevelCompletedSignal>(m_subscriptions, OnLevelCompleted);
        signals.Listen<LevelSaveClearSignal>(m_subscriptions, signal => model.Forget(signal.LevelId));
        signals.Listen<Play.LevelStartedSignal>(m_subscriptions, signal => model.Forget(signal.LevelId));
        signals.Listen<LevelFailedStatusChangedSignal>(m_subscriptions, OnFailedStatusChanged);
        signals.Listen<UpdateCachedSettingsSignal>(m_subscriptions, _ => provider.UpdateCachedSettings());
        host.FocusChanged.Add(OnFocusChanged);

        UpdateTournamentStorage();
        CatchUp(needTryShowLeaderboard: true);
        model.UserPlaceBeforeLevelComplete = model.Player.Place;
        m_isTournamentActive.Value = true;
    }

    public void LateDispose()
    {
        StopListening();
        m_isTournamentActive.Value = false;
    }

    public void CompleteTutorial()
    {
        Stored.IsTutorialCompleted = true;
        model.Save();
    }

    void IContestPoints.Add(int points) => AddUserScore(points);

    /// <summary>Points from elsewhere than a level. Ranks everybody anew, and saves.</summary>
    public void AddUserScore(int points)
    {
        model.AddUserScore(points);
        UpdateRating(needTryShowLeaderboard: true);
        model.Save();
    }

    /// <summary>Brings the rivals up to the present, and ranks everybody anew.</summary>
    public void CatchUp(bool needTryShowLeaderboard)
    {
        bots.UpdateBotsProgress();
        UpdateRating(needTryShowLeaderboard);
    }

    /// <summary>The player wins a tie, but is last without points. Rivals that are level stay as they stood.</summary>
    /// <param name="needTryShowLeaderboard">The list of places comes up in the menu if the player has entered a zone.</param>
    public void UpdateRating(bool needTryShowLeaderboard)
    {
        var (player, previousPlace) = (model.Player, model.Player.Place);
        var ranked = model.GetParticipants()
            .OrderBy(one => one == player && player.Score < 1).ThenByDescending(one => one.Score).ThenBy(one => one != player).ThenBy(one => one.Place);
        foreach (var (index, one) in ranked.ToList().Index()) one.Place = index + 1;

        var direction = provider.GetLeagueDirection(player.Place);
        if (direction == LeagueDirection.Stay) RemoveLeaderboardPopup();
        else if (needTryShowLeaderboard) TryShowLeaderboard(direction);

        if (player.Place != previousPlace) analytics.SendTournamentLeaderboardEvent(previousPlace, player.Place);
        model.EventRatingUpdateCommand.Execute(Unit.Default);
    }

    public void RemoveLeaderboardPopup() => popups.RemovePopupFromStack(UIPanelsGuidUtils.GetGuidByPanelType<WeeklyTournamentPanel>());

    /// <summary>For developers.</summary>
    public void LogCachedSettings()
    {
        if (Stored.CachedSettings is { } settings) Log.Info(JsonConvert.SerializeObject(new object?[] { settings, Stored.BotsSettings }, Formatting.Indented));
    }

    /// <summary>Once a day for each zone, and only if the player has not seen themselves there.</summary>
    void TryShowLeaderboard(LeagueDirection direction)
    {
        var lastShown = direction == LeagueDirection.Up ? Stored.LastLeagueUpReachedTimeStamp : Stored.LastLeagueDownReachedTimeStamp;
        var now = TimeExtensions.GetNowTimestamp();
        var hasSeenIt = Stored.LastUserLeaderboardPlace > 0 && provider.GetLeagueDirection(Stored.LastUserLeaderboardPlace) == direction;
        if (hasSeenIt || TimeExtensions.GetDifferenceInDays(lastShown, now) == 0) return;

        popups.AddPopupToStack(provider.CreateLeaderboardPanelPopupData(ignoreLimits: false));
        if (direction == LeagueDirection.Up) Stored.LastLeagueUpReachedTimeStamp = now;
        else Stored.LastLeagueDownReachedTimeStamp = now;
    }

    /// <summary>There may be fewer leagues than when the game was saved.</summary>
    void UpdateTournamentStorage()
    {
        var count = provider.GetLeaguesData().Length;
        Stored.ReachedLeaguesIndexes.RemoveAll(index => !Exists(index));
        var highest = Stored.ReachedLeaguesIndexes.DefaultIfEmpty().Max();
        (Stored.CurrentLeagueIndex, Stored.PreviewLeagueIndex) = (Mended(Stored.CurrentLeagueIndex), Mended(Stored.PreviewLeagueIndex));
        model.ReachLeague(highest);

        bool Exists(int index) => index >= 0 && index < count;
        int Mended(int index) => Exists(index) ? index : Math.Clamp(index, 0, highest);
    }

    void StopListening()
    {
        m_subscriptions.Clear();
        host.FocusChanged.Remove(OnFocusChanged);
    }

    void OnLetterDecrypted(LetterDecryptSignal signal)
    {
        // In decimals: as doubles, 1.1 times 10 is a little more than 11.
        model.AddScore(signal.LevelId, (int)Math.Ceiling((decimal)combo.GetCurrentMultiplier() * provider.GetScorePerLetter()));
        model.Save();
    }

    void OnLevelCompleted(LevelCompletedSignal signal)
    {
        model.UserPlaceBeforeLevelComplete = model.Player.Place;
        // One that a developer has skipped counts as solved without a combo.
        model.LastLevelScore = signal.IsDebug ? signal.EncryptedCharactersCount * provider.GetScorePerLetter() : model.GetScore(signal.LevelId);
        model.AddUserScore(model.LastLevelScore);
        model.AddUserCompletedCharacters(signal.EncryptedCharactersCount);
        CatchUp(needTryShowLeaderboard: true);
        model.Save();
    }

    void OnFailedStatusChanged(LevelFailedStatusChangedSignal signal)
    {
        var score = model.GetScore(signal.LevelId) + (m_heldAside.LevelId == signal.LevelId ? m_heldAside.Score : 0);
        model.RemoveScore(signal.LevelId);
        m_heldAside = signal.IsLevelFailed ? (signal.LevelId, score) : ("", 0);
        if (!signal.IsLevelFailed) model.AddScore(signal.LevelId, score);
        model.Save();
    }

    void OnFocusChanged(bool hasFocus)
    {
        if (hasFocus && provider.IsTournamentHasShown && provider.IsTournamentActive) CatchUp(needTryShowLeaderboard: true);
    }
}
