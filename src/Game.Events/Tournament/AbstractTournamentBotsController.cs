using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Plays the rivals of one tournament.</summary>
public interface ITournamentBotsController
{
    /// <summary>Takes up those that are saved.</summary>
    void PostLoadInit();

    /// <summary>Fields new ones.</summary>
    void Initialize();

    /// <summary>Their points are about to be looked at.</summary>
    void ForceUpdateBots();
}

/// <summary>Chooses the kind of rivals, once for each tournament.</summary>
public sealed class TournamentBotsFactory(TournamentStorageModel storage, TournamentProvider provider, Container container) : ITickable
{
    TournamentBotsController? m_tickable;

    public ITournamentBotsController Create(string eventId)
    {
        // It is saved with the rivals.
        var system = storage.Data.TournamentBotsSystemInfo ??= new() { UseNewSystem = provider.GetTournamentBotRemoteData(eventId).UseNewSystem };
        m_tickable = system.UseNewSystem ? null : container.Create<TournamentBotsController>();
        return (ITournamentBotsController?)m_tickable ?? container.Create<NewTournamentBotsController>();
    }

    public void Tick() => m_tickable?.Tick();
}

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
        var names = new NamePool(Names).Draw(Stored.TournamentBotList.Count, except: Storage.GetOrCreateUsername());
        foreach (var (bot, name) in Stored.TournamentBotList.Zip(names)) bot.BotName = name;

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

    protected static DateTime WholeHour(DateTime time) => time.Date.AddHours(time.Hour);
}

/// <summary>Rivals that follow a curve. Their levels depend on nothing but the time, and so need no saving.</summary>
public sealed class NewTournamentBotsController : AbstractTournamentBotsController
{
    BotsCategoryData? Category => Stored.BotsSettings ??= TournamentProvider.GetBotsCategoryData(BotsCategoryName);

    public override void ForceUpdateBots()
    {
        if (Running is not { } running) return;
        var (start, end) = (Time.ToPlayersClock(running.StartDateTime), Time.ToPlayersClock(running.EndDateTime));
        foreach (var (index, bot) in Stored.TournamentBotList.Index())
            bot.CurrentPoints = BotsProvider.GetBotCompletedLevels(Stored.CompletedLevelsForSegmentation, start, end, BotsProvider.GetBotData(Category, index));
    }

    protected override IEnumerable<TournamentBot> CreateBots() => (Category?.BotsSettings ?? []).Select(_ => new TournamentBot());
}
