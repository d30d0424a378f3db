/*
 * Sends the activation, defusing and expiry of a bomb as custom events, with Send adding the count
 * of completed letters to each.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

public sealed class BombsAnalyticsProvider(IAnalytics analytics, BaseSaveController saveController)
{
    public void SendBombActivateEvent(int currentMovesCount, int symbolIndex, int defaultMovesCount) =>
        Send("game_bomb_activate", Describe(currentMovesCount, symbolIndex, defaultMovesCount));

    public void SendBombResolveEvent(int currentMovesCount, int symbolIndex, int defaultMovesCount) =>
        Send("game_bomb_resolve", Describe(currentMovesCount, symbolIndex, defaultMovesCount));

    public void SendBombExpireEvent(string word) => Send("game_bomb_expire", new() { ["word"] = word });

    /// <summary>
    /// Makes a new dictionary for each event, so Send can add to it without touching another
    /// event's values. The symbol index and the default moves travel together as one text under
    /// "param".
    /// </summary>
    static Dictionary<string, object?> Describe(int currentMovesCount, int symbolIndex, int defaultMovesCount) =>
        new() { ["moves_left"] = currentMovesCount, ["param"] = new BombInfo(symbolIndex, defaultMovesCount).ToString() };

    void Send(string eventName, Dictionary<string, object?> parameters)
    {
        parameters["step_number"] = saveController.GetCurrentSave().UniqueLetterCompletedCount;
        analytics.CustomEvent(eventName, parameters);
    }
}
