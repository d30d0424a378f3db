using MemoryPack;
using Zarnock.Engine;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Tournament;

/// <summary>A rival in the tournament.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class TournamentBot
{
    const int MostLevelsAnHour = 2;

    [MemoryPackOrder(0)] public ETournamentBotDifficulty TournamentBotDifficulty { get; set; }
    [MemoryPackOrder(1)] public int LevelsPassedStart { get; set; }
    [MemoryPackOrder(2)] public int LevelsPassedEnd { get; set; }
    [MemoryPackOrder(3)] public string BotName { get; set; } = "";

    /// <summary>Its won levels, not yet multiplied by what one is worth.</summary>
    [MemoryPackOrder(4)] public int CurrentPoints { get; set; }

    /// <summary>By the days of the tournament, from 0.</summary>
    [MemoryPackOrder(5)] public Dictionary<int, TournamentBotPointsData> LevelsPassedDictionary { get; set; } = [];

    public int GetRndLevelsToPass() => RandomSource.Shared.Range(LevelsPassedStart, Math.Max(LevelsPassedStart, LevelsPassedEnd) + 1);

    public TournamentBotPointsData GetPointDataOfDay(int day) =>
        LevelsPassedDictionary.TryGetValue(day, out var known) ? known : LevelsPassedDictionary[day] = new() { MaxPointsToReach = GetRndLevelsToPass() };

    /// <summary>Plays for an hour: more after an idle one, less after a busy one, and in the last all that is left of the day's aim.</summary>
    public void UpdateBotScore(int day, int hour)
    {
        var today = GetPointDataOfDay(day);
        var left = today.MaxPointsToReach - today.CurrentPoints;
        if (left <= 0) return;

        var average = (int)MathF.Round(today.MaxPointsToReach / (RivalsClock.LastHour - RivalsClock.FirstHour + 1f));
        var most = Math.Min(average + 1 + today.LastAddPoints switch { 0 => 1, >= 2 => -1, _ => 0 }, MostLevelsAnHour);
        var won = hour >= RivalsClock.LastHour ? left : Math.Min(RandomSource.Shared.Range(0, most + 1), left);

        today.CurrentPoints += won;
        today.LastAddPoints = won;
        CurrentPoints += won;
    }
}

/// <summary>One day of a rival with dice, in levels.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class TournamentBotPointsData
{
    [MemoryPackOrder(0)] public int MaxPointsToReach { get; set; }
    [MemoryPackOrder(1)] public int CurrentPoints { get; set; }

    /// <summary>−1 before its first hour.</summary>
    [MemoryPackOrder(2)] public int LastAddPoints { get; set; } = -1;
}
