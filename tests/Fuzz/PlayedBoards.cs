/*
 * Starts the game's project once and plays given levels one after another on a single LevelScreen.
 * Play opens a level, lets FillCell press the right key for one cell at a time, then closes the
 * screen and removes the level's save. Exceptions that are only logged are gathered in m_errors,
 * and Play throws the first of them at its end, so its caller sees a failure too. A GameHost must
 * be running before an instance is made, since frames are stepped by hand through
 * GameHost.Current.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;
using Zarnock.LocalServices;
using Zarnock.Player;

namespace Zarnock.Fuzz;

/// <summary>Plays levels on a real board, with all services of the game and nothing else on screen.</summary>
sealed class PlayedBoards
{
    /// <summary>A curtain opens once its keys have flown there.</summary>
    const int LongestFlight = 400;

    readonly LevelScreen m_screen;
    readonly Container m_container;
    readonly List<string> m_errors = [];

    public PlayedBoards()
    {
        // The handler and both Installing subscriptions must be in place before Start runs, or the
        // container is built without them.
        WebCall.Handler = new LocalServer { Features = [] };
        ProjectContext.Installing += static context => context.Installers.Add(new LocalServicesInstaller());
        ProjectContext.Installing += GameStart.AddInstallers;
        m_container = ProjectContext.Start().Container;
        m_container.Resolve<ISaveService>().Initialize(new SaveFileStorage());
        // Declared loaded by hand, whatever the storage holds.
        foreach (var model in m_container.ResolveAll<DataModel>()) model.Loaded.Value = true;
        new LearnedLessons(except: []).PostLoadInit();
        m_container.Resolve<WordCurtainConfig>().m_remoteData.IsEnabled = true;
        m_container.Resolve<CellFogRemoteConfig>().m_remoteData.IsEnabled = true;
        m_container.Resolve<Game.Play.Counters.FieldCounterRemoteConfig>().m_masterMindRemoteData.IsEnable = true;
        var canvas = new Node("Canvas") { new Canvas() };
        new Scene("Levels").Add(canvas);
        m_screen = m_container.Instantiate(new Template(), canvas);
        Log.Written += entry =>
        {
            if (entry.Severity == LogSeverity.Exception) m_errors.Add(entry.Message);
        };
        GameHost.Current.Step();
    }

    BaseFieldController Field => m_screen.Field;

    /// <summary>Begins a level, and plays it up to its last letter or for so many.</summary>
    /// <exception cref="InvalidOperationException">It doesn't begin, or takes a letter no more.</exception>
    public void Play(BaseLevelData level, int letters)
    {
        m_errors.Clear();
        try
        {
            GameHost.Current.Run(() => m_screen.Open(level), frameLimit: 1000);
            // Stops while one cell is still open, so the last letter is never pressed, even with
            // int.MaxValue letters.
            for (var i = 0; i < letters && Field.GetCellControllers().Count(static cell => !cell.IsCompleted()) > 1; i++)
                if (!FillCell()) break;
            // Nothing may be left open, even where it was not played on.
            if (!Field.GetCellControllers().Exists(static cell => !cell.IsCompleted())) throw new InvalidOperationException("The level began solved.");
        }
        finally
        {
            m_screen.Close();
            GameHost.Current.Step();
            // Levels may share an id, as the small ones of Readers do, so one must not leave
            // progress for the next to find. This runs after a failure too.
            m_container.Resolve<SaveLevelsController>().RemoveLevelData(level.GetLevelId());
        }
        if (m_errors.Count > 0) throw new InvalidOperationException(m_errors[0]);
    }

    /// <summary>False when a bomb has ended the level.</summary>
    bool FillCell()
    {
        for (var frame = 0; frame < LongestFlight; frame++)
        {
            if (m_container.Resolve<EndGameProcessorsContainer>().GetFinishedProcessorByPriority() is not null) return false;
            var free = Field.GetCellControllers().FindAll(static cell => cell.IsSelectable());
            // A cell with an active bomb goes first, otherwise the first selectable one. With none
            // free, a frame passes and the search starts again, up to LongestFlight times.
            if ((free.Find(static cell => cell.BombView?.BombData.BombState == BombState.Active) ?? free.FirstOrDefault()) is { } next)
            {
                var letter = next.Data.SymbolData.ResultValue;
                Field.SelectCell(next, withFireEvent: true, focusOnCell: true);
                Field.ForgetTyping();
                if (m_screen.Keyboard.GetKeyboardButton(letter) is null) throw new InvalidOperationException($"There is no key for \"{letter}\".");
                m_screen.Keyboard.InvokeEventClickedKeyboard(letter);
                GameHost.Current.Step();
                // One frame after the key is pressed the cell must be complete.
                return next.IsCompleted() ? true : throw new InvalidOperationException($"The letter \"{letter}\" is not taken.");
            }
            GameHost.Current.Step();
        }
        throw new InvalidOperationException("There is no cell that could be filled in.");
    }

    sealed class Template : LevelScreenTemplate<LevelScreen>;
}
