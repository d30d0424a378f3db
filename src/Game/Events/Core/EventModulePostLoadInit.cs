using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Adds to the settings of events what the saves and the server know, before anybody asks them.</summary>
public interface IEventConfigInitialization
{
    void InitializeConfig();

    /// <summary>Called when old saves have their present form.</summary>
    void InitializeStorage() { }
}

/// <summary>Readies the events once: while the game loads, or when it is entered if the loading broke off before.</summary>
public sealed class EventModulePostLoadInit(
    EventModuleMigrationService migration, EventScheduleRemoteConfig schedule, List<IEventConfigInitialization> initializations) : IPreLoadInit
{
    bool m_isDone;

    public int Order => -10;

    public void PostLoadInit()
    {
        if (m_isDone) return;
        foreach (var initialization in initializations) initialization.InitializeConfig();
        schedule.ValidateConfig();
        migration.ProcessMigrate();
        foreach (var initialization in initializations) initialization.InitializeStorage();
        m_isDone = true;
    }
}

public sealed class EventModuleWaiter(EventModulePostLoadInit postLoadInit) : AbstractWaiter
{
    public override int Order => -50;

    public override Task<bool> Execute(CancellationToken token)
    {
        postLoadInit.PostLoadInit();
        return Task.FromResult(true);
    }
}
