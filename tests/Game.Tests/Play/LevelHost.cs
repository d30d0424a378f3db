using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Tests.Save;
using Zarnock.LocalServices;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Play;

sealed class LevelScreenTemplate : LevelScreenTemplate<LevelScreen>;

/// <summary>Levels on a real board, one after another, with all services of the game and nothing else on screen.</summary>
public sealed class LevelHost : IDisposable
{
    readonly TestFolder m_folder = new();
    readonly HttpMessageHandler m_previousHandler = WebCall.Handler;

    public LevelHost()
    {
        Folders.Content = Path.Combine(AppContext.BaseDirectory, "content");
        AssetCatalog.OpenPack();
        WebCall.Handler = new LocalServer { Features = [] };
        Log.Written += Note;
        Game.Start([.. Halvane.HalvaneStart.Hooks, .. Halvane.GlyphoraStart.Hooks]);
        ProjectContext.Installing += context => context.Installers.Add(new LocalServicesInstaller());
        ProjectContext.Installing += GameStart.AddInstallers;
        Container = ProjectContext.Start().Container;
        Container.Resolve<ISaveService>().Initialize(new SaveFileStorage());
        foreach (var model in Container.ResolveAll<DataModel>()) model.Loaded.Value = true;
        // The campaign's first levels are lessons, with rules of their own.
        Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = 9;
        new LearnedLessons(except: []).PostLoadInit();
        var canvas = new Node("Canvas") { new Canvas(), new CanvasRaycaster(), new EventSystem() };
        new Scene("Test").Add(canvas);
        var levels = new Container(Container);
        levels.Bind<ILevelBoosterCore>().From(Boosters);
        Screen = levels.Instantiate(new LevelScreenTemplate(), canvas);
        Step();
    }

    public GameHost Game { get; } = new();
    public Container Container { get; }
    public LevelScreen Screen { get; }
    internal TestBoosters Boosters { get; } = new();
    public List<string> Errors { get; } = [];

    public BaseFieldController Field => Screen.Field;
    public List<CellController> Cells => Field.GetCellControllers();
    public SaveLevelData Save => Container.Resolve<SaveLevelsController>().GetSaveLevelData(Field.LevelId)!;

    /// <summary>What the cells hold, with a line for each empty one.</summary>
    public string Letters => string.Concat(Cells.Select(cell => cell.Data.Value.Length > 0 ? cell.Data.Value : "_"));

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) Game.Step();
    }

    public void Wait(double seconds) => Step((int)(seconds * 60));

    /// <param name="given">The letters that are shown from the start.</param>
    public void Open(string text, string given = "") => Open(LevelScreen.Level(text, given));

    /// <summary>As if it had never been played.</summary>
    public void Begin(string text, string given = "")
    {
        Container.Resolve<SaveLevelsController>().RemoveLevelData(text);
        Open(text, given);
    }

    public void Open(BaseLevelData level) => Game.Run(() => Screen.Open(level));

    /// <summary>Plays what a level's screen presents of it, as far as that ends by itself.</summary>
    public void Present(ELevelPreviewTrigger trigger) =>
        Game.Run(() => Container.Resolve<IGamePanelActivationElementsContainer>().ShowElements(new(trigger, Field.LevelData!, Field, Screen.Counter)));

    public void Leave()
    {
        Screen.Close();
        Step();
    }

    /// <summary>Keeps nothing of the level: who opens hundreds would have them all written again and again.</summary>
    public void LeaveForGood()
    {
        var level = Field.LevelId;
        Leave();
        Container.Resolve<SaveLevelsController>().RemoveLevelData(level);
    }

    public void Select(int cell) => Field.SelectCell(Cells[cell], withFireEvent: true, focusOnCell: true);

    /// <summary>As the player does on the keyboard.</summary>
    public void Type(int cell, string letter)
    {
        Select(cell);
        Type(letter);
    }

    /// <summary>Somebody who has seen what became of the last letter.</summary>
    public void Type(string letter)
    {
        Field.ForgetTyping();
        Field.PrimarySelectedCell?.TryEndMistake();
        Screen.Keyboard.InvokeEventClickedKeyboard(letter);
    }

    public void Dispose()
    {
        Game.Dispose();
        Log.Written -= Note;
        WebCall.Handler = m_previousHandler;
        m_folder.Dispose();
    }

    void Note(LogEntry entry)
    {
        if (entry.Severity is LogSeverity.Error or LogSeverity.Exception) Errors.Add(entry.Message);
    }
}
