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
