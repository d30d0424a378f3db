/*
 * Fields the rivals of a tournament and sets up what they are reckoned from. Initialize clears the
 * stored state, takes the bots from the subclass's CreateBots, names them, and stores the dates
 * and the level count. It saves that, and then lets the subclass bring the bots up to the present
 * hour through PostLoadInit and ForceUpdateBots. Everything is kept in the shared
 * TournamentStorage.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Tournament;

public abstract class AbstractTournamentBotsController : ITournamentBotsController
{
    protected const string BotsCategoryName = "Default";

    [Inject] protected TournamentStorageModel Storage { get; private set; } = null!;
    [Inject] protected BotsProvider BotsProvider { get; private set; } = null!;
    [Inject] protected TournamentProvider TournamentProvider { get; private set; } = null!;
    [Inject] TournamentBotsConfig Names { get; set; } = null!;
    [Inject] IEventModule EventModule { get; set; } = null!;
    [Inject] protected GameTime Time { get; private set; } = null!;

    protected TournamentStorage Stored => Storage.Data;
    protected EventStorageData? Running => EventModule.GetEventByName(TournamentController.EventName);

    public virtual void PostLoadInit() { }

    public virtual void ForceUpdateBots() { }

    public void Initialize()
    {
        if (Running is not { } running) return;
        Stored.Clear();
        Stored.TournamentBotList.AddRange(CreateBots());
        // The player's own name is left out, so no rival bears it. Zip pairs by order and stops at
        // the shorter side.
        var names = new NamePool(Names).Draw(Stored.TournamentBotList.Count, except: Storage.GetOrCreateUsername());
        foreach (var (bot, name) in Stored.TournamentBotList.Zip(names)) bot.BotName = name;

        // The player starts last: behind 9 rivals, at place 10.
        Stored.SetPlace(Stored.TournamentBotList.Count + 1);
        (Stored.StartDate, Stored.LastUpdateDate) = (running.StartDateTime.Date, WholeHour(running.StartDateTime));
        Stored.CompletedLevelsForSegmentation = BotsProvider.GetCompletedLevelsForTournament(
            TournamentProvider.GetBotsCategoryData(BotsCategoryName), running.StartDateTime, running.EndDateTime);
        Storage.Save();

        // They have played since the event began.
        PostLoadInit();
        ForceUpdateBots();
    }

    protected abstract IEnumerable<TournamentBot> CreateBots();

    /// <summary>
    /// Drops minutes and seconds: 14:37 becomes 14:00.
    /// </summary>
    protected static DateTime WholeHour(DateTime time) => time.Date.AddHours(time.Hour);
}
