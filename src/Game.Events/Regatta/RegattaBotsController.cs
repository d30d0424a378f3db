/*
 * Sets up the bots of a race and turns elapsed time into progress. Initialize has to run first,
 * since MoveBots walks the list it builds. The bots in that list are the model's own objects, so a
 * move changes the saved data directly, but nothing is saved here: the race's controller ranks the
 * boats and saves when MoveBots returns true. Timestamps are stored in UTC and converted to the
 * player's clock only to leave out the nights.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Regatta;

/// <summary>Makes the player's rivals, and lets each win a level whenever its time for one is over, also while the game is closed. At night they lie at anchor.</summary>
public sealed class RegattaBotsController(RegattaDataModel model, RegattaProvider provider, TournamentBotsConfig names, GameTime time)
{
    /// <summary>So that a name fits beside its boat.</summary>
    const int BotsNicknamesLengthMax = 7;

    /// <summary>
    /// Without it, names are compared with an empty one.
    /// </summary>
    [Inject(Optional = true)] IContestantName? Contestant { get; set; }

    /// <summary>The bots of the running race. One without settings doesn't move.</summary>
    List<(RegattaBotData Bot, RegattaBotSettings? Settings)> m_bots = [];

    /// <summary>A race that has no rivals gets them. Where that fails, the player races alone.</summary>
    public void Initialize()
    {
        if (model.Data.BotsProgressData is []) model.Data.BotsProgressData = CreateNewBots();
        // Settings are looked up once here, so bots added to the model later don't move until this
        // runs again.
        m_bots = model.Data.BotsProgressData.ConvertAll(bot => (bot, provider.GetBotSettings(bot.BotDifficulty)));
    }

    /// <summary>True when one has moved. None does after the end, however late the player hears of it.</summary>
    public bool MoveBots()
    {
        var (end, hasMoved) = (provider.GetEndDateTime(), false);
        // Time stops at the end of the race, so a player who returns two days late finds the bots
        // where they were at the end.
        var now = time.ToPlayersClock(end < time.UtcNow ? end : time.UtcNow);
        foreach (var (bot, settings) in m_bots)
        {
            var (level, last) = (TimeSpan.FromHours(bot.HoursToCompleteLevel), ToPlayersClock(bot.LastUpdateTimeStamp));
            // With 2 hours a level and 5 waking hours gone, 2 levels are won. A duration of zero
            // or less gives none, which also avoids dividing by it.
            var levels = level > TimeSpan.Zero && now >= ToPlayersClock(bot.StartGameTimeStamp) ? (int)(RivalsClock.AwakeBetween(last, now) / level) : 0;
            if (levels < 1 || settings is null || bot.Progress >= settings.MaxProgress) continue;

            bot.SetProgress(Math.Min(bot.Progress + provider.GetRemoteData().ProgressPerLevel * levels, settings.MaxProgress), time.UtcNow);
            // Moves on only by the time the won levels took, nights included, and not to the
            // present. Last updated at 10:00 with 2 hours a level, a bot seen at 15:00 is set to
            // 14:00, and the spare hour counts towards its next level.
            bot.LastUpdateTimeStamp += (int)(RivalsClock.AfterAwake(last, levels * level) - last).TotalSeconds;
            // Drawn once per move: levels won together all took the old duration.
            bot.HoursToCompleteLevel = DrawHours(settings);
            hasMoved = true;
        }

        return hasMoved;
    }

    DateTime ToPlayersClock(long timestamp) => time.ToPlayersClock(TimeExtensions.GetDateTimeFromTimestamp(timestamp));

    static float DrawHours(RegattaBotSettings settings) => RandomSource.Shared.Range(settings.MinHoursToCompleteLevel, settings.MaxHoursToCompleteLevel);

    List<RegattaBotData> CreateNewBots()
    {
        var (bots, nicknames) = (new List<RegattaBotData>(), GetShuffledNicknames());
        foreach (var difficulty in GetLineUp())
        {
            // One difficulty without settings discards the whole line-up, including the bots
            // already made.
            if (provider.GetBotSettings(difficulty) is not { } settings)
            {
                Log.Error($"Can't find bot settings with difficult '{difficulty}'");
                return [];
            }

            // A shortage of names is only logged; the bot still joins, with an empty name.
            if (bots.Count >= nicknames.Count) Log.Error("Collection can't be empty!");
            // Start and last update are the same moment, so the delay itself earns no progress.
            var start = TimeExtensions.GetTimestampFromDate(time.UtcNow.AddHours(settings.StartEventDelayHours));
            bots.Add(new()
            {
                RegattaID = model.Data.CurrentRegattaId, PlayerName = nicknames.ElementAtOrDefault(bots.Count) ?? "", BotDifficulty = difficulty,
                HoursToCompleteLevel = DrawHours(settings), StartGameTimeStamp = start, LastUpdateTimeStamp = start,
            });
            bots[^1].SetProgress(settings.StartProgress, time.UtcNow);
        }

        return bots;
    }

    /// <summary>
    /// An unknown segment gives an empty line-up, and so no rivals.
    /// </summary>
    List<ETournamentBotDifficulty> GetLineUp()
    {
        if (model.UseDebugBots)
        {
            Log.Warning("Debug bots will be used for regatta event!");
            return model.DebugBots;
        }

        var segment = provider.GetRemoteData().RegattaBotsSegmentConfigs.Find(config => config.SegmentationGroup == model.Data.SegmentGroup);
        if (segment is null) Log.Error($"Can't find segment config for group '{model.Data.SegmentGroup}'");
        return segment?.Participants ?? [];
    }

    List<string> GetShuffledNicknames()
    {
        // Falls back to the English names, then to an empty list.
        var all = (names.GetBotNamesList(Terms.CurrentLanguage) ?? names.GetBotNamesList("English"))?.BotNamesList ?? [];
        // A name of 7 characters passes and one of 8 doesn't; names like the player's are left
        // out. FindAll makes a new list, so the shuffle leaves the config's order alone.
        var nicknames = all.FindAll(name => name.Length <= BotsNicknamesLengthMax && !NamePool.AreAlike(name, Contestant?.Current ?? ""));
        RandomSource.Shared.Shuffle(nicknames);
        return nicknames;
    }
}
