/*
 * Builds the graph that the game's animator runs. The states set triggers and integers on the
 * machine, and the connections here decide where those lead. The same trigger can mean different
 * things: OnNext goes from Menu to LevelStart, but from Won back to Menu.
 */
using Zarnock.Engine.Motion;

namespace Zarnock.Game.Flow;

/// <summary>Which state follows which.</summary>
static class GameCoreGraph
{
    const string Loading = "Loading", Menu = "Menu", LevelStart = "LevelStart", Play = "SubLevelStart", PartWon = "SubLevelComplete", Won = "LevelComplete", Lost = "LevelFail";

    public static StateGraph Create()
    {
        var graph = new StateGraph()
            .Add(Loading, behaviours: () => new CustomLoadingState())
            .Add(Menu, behaviours: () => new CustomMenuState())
            .Add(LevelStart, behaviours: () => new CustomLevelStartState())
            .Add(Play, behaviours: () => new CustomSubLevelStartState())
            .Add(PartWon, behaviours: () => new SubLevelCompleteState())
            .Add(Won, behaviours: () => new CustomLevelCompleteState())
            .Add(Lost, behaviours: () => new CustomLevelFailState());
        // With 2 parts left, both connections from Play on LevelComplete fit, and the one to
        // PartWon is added first; with 0 left just Won fits. From Lost, OnNext passes through
        // LevelStart and its preparations, while LevelRestart goes straight to Play and skips
        // them.
        graph.Connect(Loading, Menu, When.Trigger(BaseGameState.OnNext))
            .Connect(Menu, LevelStart, When.Trigger(BaseGameState.OnNext))
            .Connect(LevelStart, Play, When.Trigger(BaseGameState.OnNext))
            .Connect(Play, PartWon, When.Trigger(BaseGameState.LevelComplete), When.Above(BaseGameState.SubLevels, 0))
            .Connect(Play, Won, When.Trigger(BaseGameState.LevelComplete))
            .Connect(Play, Lost, When.Trigger(BaseGameState.LevelFail))
            .Connect(Play, Play, When.Trigger(BaseGameState.LevelRestart))
            .Connect(PartWon, Play, When.Trigger(BaseGameState.OnNext))
            .Connect(Won, Menu, When.Trigger(BaseGameState.OnNext))
            .Connect(Lost, LevelStart, When.Trigger(BaseGameState.OnNext))
            .Connect(Lost, Play, When.Trigger(BaseGameState.LevelRestart));
        // Play has no connection for OnNext, so when CustomSubLevelStartState sets it beside
        // OnMenu, it is Menu that can use it.
        foreach (var state in (ReadOnlySpan<string>)[Play, Won, Lost]) graph.Connect(state, Menu, When.Trigger(BaseGameState.OnMenu));
        return graph;
    }
}
