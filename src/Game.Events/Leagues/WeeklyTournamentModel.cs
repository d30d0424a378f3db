using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Leagues;

/// <summary>What is kept of the leagues. Whoever changes something saves.</summary>
[StoredAs("Zarnock.Tournaments.WeeklyTournamentModel")]
public sealed class WeeklyTournamentModel : BinaryDataModel<WeeklyTournamentStorageData>, IAutoBindDataModel, IAutoLoadDataModel, ILevelSaveListener
{
    const int RememberedLevels = 3;

    [Inject] SignalBus Signals { get; set; } = null!;
    [Inject(Optional = true)] IContestantName? Contestant { get; set; }
    [Inject] GameTime Time { get; set; } = null!;

    /// <summary>Everybody was ranked anew.</summary>
    public ReactiveCommand EventRatingUpdateCommand { get; } = new();

    public int UserPlaceBeforeLevelComplete { get; set; }

    /// <summary>What the last won level has brought.</summary>
    public int LastLevelScore { get; set; }

    /// <summary>A developer has ended the week before its time.</summary>
    public bool IsDebugWeekFinish { get; set; }

    public bool IsTutorialCompleted => Data.IsTutorialCompleted;
    public WTParticipantStorageData Player => Data.UserProgressData;

    /// <summary>What the player is called by now: their record has the name with which they came.</summary>
    public string PlayerName => Contestant?.Current ?? Player.Name;

    public void AddScore(string levelId, int score) => Data.ScoreDictionary[levelId] = GetScore(levelId) + score;
    public int GetScore(string levelId) => Data.ScoreDictionary.GetValueOrDefault(levelId);

    public void RemoveScore(string levelId) => Data.ScoreDictionary.Remove(levelId);

    /// <summary>Nothing is left of what was solved in the level. Saves, if that changes anything.</summary>
    public void Forget(string levelId)
    {
        if (Data.ScoreDictionary.Remove(levelId)) Save();
    }

    public void AddUserScore(int score)
    {
        Player.Score += score;
        Signals.TryFire(new AchievementProgressNeedUpdateSignal(AchievementType.WeeklyTournamentScoreSum, score));
    }

    public void AddUserCompletedCharacters(int charactersCount) =>
        Data.UserCompletedCharacters = [.. Data.UserCompletedCharacters.Append(charactersCount).TakeLast(RememberedLevels)];

    public void CreateUserData() => Data.UserProgressData = new() { Name = Contestant?.GetOrCreateUsername() ?? "" };
    public void CreateBotData(string botName) => Data.BotsProgressData.Add(new() { Name = botName });
    public WTParticipantStorageData[] GetParticipants() => [.. Data.BotsProgressData, Player];

    /// <summary>Marks a league as reached, and all below it.</summary>
    public void ReachLeague(int leagueIndex) => Data.ReachedLeaguesIndexes.AddRange([.. Enumerable.Range(0, leagueIndex + 1).Except(Data.ReachedLeaguesIndexes)]);

    /// <summary>Forgets the week.</summary>
    public void ResetData()
    {
        (Data.LastLeagueUpReachedTimeStamp, Data.LastLeagueDownReachedTimeStamp, Player.Score) = (0, 0, 0);
        (Data.BotsProgressData, Data.BotsSettings, Data.CachedSettings) = ([], null, null);
    }

    public void MarkTournamentAsShown() => Data.IsTournamentHasShown = true;

    /// <summary>Never goes back with the player's time zone, or the same Monday would come twice.</summary>
    public void UpdateActiveData() =>
        Data.LastActiveDateTimestamp = Math.Max(Data.LastActiveDateTimestamp, TimeExtensions.GetTimestampFromDate(Time.LocalNow));

    public void UpdateUserLastLeaderboardPlace() => (Data.LastUserLeaderboardPlace, Data.LastUserLeaderboardScore) = (Player.Place, Player.Score);
}
