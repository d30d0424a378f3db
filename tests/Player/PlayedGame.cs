using System.Buffers;
using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Events.Tournament;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Play.Timer;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.LocalServices;
using Zarnock.Testing;

namespace Zarnock.Player;

/// <summary>
/// The whole game with a player's hand on it: mostly without a window, no network, and a clock that runs only when the player waits. It knows the answers,
/// but enters them as anybody would.
/// </summary>
public sealed partial class PlayedGame : IDisposable
{
    /// <summary>What they hold beyond their last save follows from the time, or is worth nothing.</summary>
    static readonly Type[] s_unsaved = [typeof(SessionInfoModel), typeof(TournamentStorageModel), typeof(LevelTimerStorageModel)];

    readonly HttpMessageHandler m_previousHandler = WebCall.Handler;
    readonly Gpu? m_gpu;
    readonly bool m_dismissesPopups;
    Node? m_tapped;

    /// <param name="folder">Where the game keeps its saves.</param>
    /// <param name="pictureSize">Only a game that has a size draws.</param>
    /// <param name="clock">Goes on from an earlier start.</param>
    /// <param name="features">The keys of the shipped remote values that the game gets, or <see cref="AllFeatures"/>.</param>
    /// <param name="lessons">The lessons on the board that the player has not had yet. With all features, that is all of them.</param>
    /// <param name="without">Installers that are left out of the game's list.</param>
    /// <param name="with">More of them.</param>
    /// <param name="platform">A window, for somebody who wants to measure what a player has.</param>
    public PlayedGame(string folder, Vector2Int? pictureSize = null, TimeProvider? clock = null, string[]? features = null, string[]? lessons = null,
        string[]? without = null, IInstaller[]? with = null, IPlatform? platform = null)
    {
        (Folders.Root, Folders.Content) = (folder, Path.Combine(AppContext.BaseDirectory, "content"));
        Log.Written += Listen;
        if (platform is null) pictureSize ??= Reader.PictureSize;
        if (pictureSize is { } size) m_gpu = Gpu.OpenOffscreen(size.X, size.Y);
        Host = new GameHost(clock, platform);
        // Its pictures are taken, not shown.
        if (Host.Platform is HeadlessPlatform unseen) unseen.DrawsFrames = m_gpu is null;
        if (m_gpu is not null && Reader.PictureSize is not null) new Reader(this).Begin();
        WebCall.Handler = Server = new LocalServer { Features = features == AllFeatures ? null : features ?? [] };
        m_dismissesPopups = features == AllFeatures;
        try
        {
            using var list = LeaveOut(without ?? []);
            GameStart.Run(Host, [new LocalServicesInstaller(), new LearnedLessons(except: lessons ?? (features == AllFeatures ? null : [])), .. with ?? []]);
            Container.Resolve<IAppLoadingProgress>().LoadingCompleted += GiveEachRecordItsFile;
        }
        catch
        {
            // The next test must not find it still running.
            Dispose();
            throw;
        }
    }

    /// <summary>The game as it is shipped. Lessons are then followed, and whatever else comes between the player and the next screen is closed by Escape.</summary>
    public static string[] AllFeatures { get; } = ["*"];

    public GameHost Host { get; }

    /// <summary>Those that go into a second of the game's time.</summary>
    public int FramesPerSecond { get; init; } = 60;

    public LocalServer Server { get; }
    public Container Container => ProjectContext.Instance.Container;

    /// <summary>What went wrong.</summary>
    public List<string> Errors { get; } = [];

    public BaseFieldController Field => FindOnBoard<BaseFieldController>() ?? throw new InvalidOperationException("There is no board.");

    /// <summary>What stands on the board, with a line for each empty cell.</summary>
    public string BoardText => string.Concat(Field.GetCellControllers().Select(cell => cell.Data.Value.Length > 0 ? cell.Data.Value : "_"));

    /// <summary>What the player is at; null while a screen comes or goes.</summary>
    public string? ScreenName => IsInLesson || IsInGuidedStart ? null
        : FindNextButton() is not null ? "won"
        : IsOpen(Find<OutOfMistakesPopupPanel>()?.m_noThanksButton ?? Find<RevivePopup>()?.m_giveUpButton) ? "lost"
        : (FindOnBoard<BaseKeyboardController>()?.KeyboardButtons.Any(IsOpen) == true || CanLayCard) && Field.PrimarySelectedCell is not null ? "level"
        : IsOpen(Find<EndlessMenuPanel>()?.Node.FindBelow<EndlessModeStartButtonWidget>()) ? "menu"
        : null;

    /// <summary>Each lies right on its layer. Whoever waits for one asks in every frame, and need not look through all that is on the others.</summary>
    static IEnumerable<AbstractUiPanel> Panels =>
        from layer in Scene.FindFirst<PanelLayer>()?.Node.Parent!.Children ?? []
        from node in layer.Children
        where node.ActiveInHierarchy
        let panel = node.GetComponent<AbstractUiPanel>()
        where panel is not null
        select panel;

    public static T? Find<T>() where T : class => typeof(T).IsAssignableTo(typeof(AbstractUiPanel)) ? Panels.OfType<T>().FirstOrDefault() : Scene.FindFirst<T>();

    static T? FindOnBoard<T>() where T : class =>
        (from panel in Panels where panel is BaseGamePanel or GameplayTutorialPanel select panel.Node.FindBelow<T>()).FirstOrDefault(found => found is not null);

    /// <summary>Lets the game run until there is such a thing.</summary>
    public T WaitFor<T>() where T : class
    {
        WaitUntil(() => Find<T>() is not null, $"for {typeof(T).Name}");
        return Find<T>()!;
    }

    public void WaitForMenu() => WaitForScreen("menu");

    public void WaitForScreen(string name) => WaitPastPopups(() => ScreenName == name, () => $"for the screen \"{name}\"");

    /// <summary>Waits until the player is at something, and tells at what.</summary>
    public string WaitForAnyScreen()
    {
        WaitPastPopups(() => ScreenName is not null, () => "for any screen");
        return ScreenName!;
    }

    /// <summary>Makes a game in which the campaign stands at a level, as the player counts.</summary>
    public static PlayedGame AtLevel(int number, string folder, Vector2Int? pictureSize = null, string[]? features = null, string[]? lessons = null,
        TimeProvider? clock = null)
    {
        using (var before = new PlayedGame(folder, clock: clock, lessons: lessons))
        {
            before.WaitForMenu();
            before.SkipToLevel(number);
            before.Quit();
        }
        var game = new PlayedGame(folder, pictureSize, clock, features, lessons);
        game.WaitForMenu();
        return game;
    }

    /// <summary>Closes the window and lets the game end. What it knows then and has not saved, the next start won't know: that went wrong too.</summary>
    public void Quit()
    {
        Host.Quit();
        Host.Run();
        Errors.AddRange(FindForgottenSaves());
    }

    /// <summary>Who has gone from the game that runs, and is still called.</summary>
    public static IReadOnlySet<string> FindLeftListeners() =>
        Listeners.FindLeft(new object[] { ProjectContext.Instance.Container, Terms.Changed }, static one => one is EngineObject { IsDestroyed: true });

    /// <summary>Counts all levels before one as completed. It shows once the game is started again.</summary>
    public void SkipToLevel(int number)
    {
        var (campaign, user) = (Container.Resolve<EndlessStorageModel>(), Container.Resolve<User>());
        campaign.Data.CurrentLevelIndex.Value = campaign.Data.CurrentLevelPointer.Value = number - 1;
        for (var level = 1; level < number; level++) user.Data.LevelsData.CompleteLevel("endless_bundle", level);
        campaign.Save();
        user.Save();
        BecomeSeasoned();
    }

    /// <summary>The events of a new player's first days are behind them from the next start on: those of the calendar come.</summary>
    public void BecomeSeasoned()
    {
        var player = Container.Resolve<UserStorageModel>();
        player.Data.StartGameVersion = "2.0.0";
        player.Save();
    }

    /// <summary>From the menu into the next level.</summary>
    public void StartLevel()
    {
        var (button, isPressed) = (WaitFor<EndlessModeStartButtonWidget>(), false);
        using (button.EventButtonClick.Subscribe(_ => isPressed = true))
        {
            // Something new may come up in front of the menu while the finger is down.
            for (var attempt = 0; !isPressed && attempt < 5; attempt++) Tap(button.Node);
        }
        WaitForScreen("level");
    }

    /// <summary>Fills every cell, and stays at the result.</summary>
    public void SolveLevel()
    {
        for (SolveBoard(); Find<SubLevelCompletedWidget>() is not null; SolveBoard()) WaitForScreen("level");
        WaitForScreen("won");
    }

    /// <summary>Fills the cells of a level or of one of its stages, those with a bomb first.</summary>
    public void SolveBoard()
    {
        while (!Field.IsFieldCompleted())
        {
            Field.GetCellControllers().Find(cell => cell.BombView?.BombData.BombState == BombState.Active)?.OnCellClick();
            TapRightLetter();
        }
    }

    /// <summary>Makes mistakes until the level is lost.</summary>
    public void LoseLevel()
    {
        // A lesson or a flourish may come between two mistakes.
        for (var i = 0; i < 15 && WaitForAnyScreen() != "lost"; i++)
        {
            TapWrongLetter();
            Wait(1);
        }
        WaitForScreen("lost");
    }

    /// <summary>Goes on with a lost level.</summary>
    public void Revive()
    {
        Tap(Find<RevivePopup>() is { } popup
            ? Array.Find([popup.m_freeReviveButton.Node, popup.m_reviveButton.Node, popup.m_skipItReviveButton.Node], static offer => offer.ActiveInHierarchy)!
            : Find<OutOfMistakesPopupPanel>() is { m_freeReviveButton.Node: { ActiveSelf: true } free } ? free
            : Find<OutOfMistakesPopupPanel>()!.m_rewardButton.Node);
        WaitForScreen("level");
    }

    public void StartAgain()
    {
        Tap(Find<OutOfMistakesPopupPanel>()!.m_noThanksButton.Node);
        WaitForScreen("level");
    }

    public void LeaveLostLevel()
    {
        Tap(Find<OutOfMistakesPopupPanel>()!.m_menuButton.Node);
        WaitForMenu();
    }

    /// <summary>From the result back to the menu.</summary>
    public void GoOn()
    {
        TapBack();
        WaitForMenu();
    }

    /// <summary>The way to the menu, on which something may come up.</summary>
    public void TapBack() => Tap(Find<BaseWinPanel>()!.Node.FindBelow<BackKey>()!.Button.Node);

    public void TapNext() => Tap((FindNextButton() ?? Find<BaseWinPanel>()!.m_aDefaultNextButton).Node);

    public void Wait(double seconds)
    {
        for (var frame = 0; frame < seconds * FramesPerSecond; frame++) Step();
    }

    /// <summary>Lets the game run until something has come about.</summary>
    public void WaitUntil(Func<bool> condition, string what, double seconds = 20) => WaitUntil(condition, () => what, seconds);

    void WaitUntil(Func<bool> condition, Func<string> what, double seconds = 20)
    {
        for (var frame = 0; !condition(); frame++)
        {
            if (frame > seconds * FramesPerSecond) throw new TimeoutException($"Waited in vain {what()}. {string.Join('\n', Errors)}");
            Step();
        }
    }

    /// <summary>No animation takes five seconds: what is in the way for so long waits for an answer.</summary>
    void WaitPastPopups(Func<bool> condition, Func<string> what)
    {
        for (var popup = 0; m_dismissesPopups && popup < 10; popup++)
        {
            for (var frame = 0; frame < 5 * FramesPerSecond; frame++)
            {
                if (condition()) return;
                if (FollowLesson() || FollowGuide()) frame = 0;
                Step();
            }
            Press(Key.Escape);
        }
        WaitUntil(condition, what);
    }

    /// <summary>Taps something as soon as it can be seen and touched.</summary>
    /// <param name="seconds">Some take their time to let go.</param>
    public void Tap(Node node, double seconds = 0)
    {
        WaitPastPopups(() => FindTouched(node) is { } touched && IsWithin(touched, node), () => $"to tap \"{node.Name}\", over which \"{FindTouched(node)?.Name}\" lies");
        // What has come where he has just clicked is looked at first.
        if (node != m_tapped && Vector2.Distance(MiddleOf(node), InputState.Current.MousePosition) < 10) Wait(0.4);
        m_tapped = node;
        Click(MiddleOf(node), seconds);
    }

    /// <summary>Whatever lies there.</summary>
    public void Click(Vector2 place, double seconds = 0)
    {
        Send(InputEvent.MouseMove(place), InputEvent.MouseDown(place));
        Wait(seconds);
        Send(InputEvent.MouseUp(place));
    }

    /// <summary>Takes hold of something and lets go of it so far away, in units of the canvas.</summary>
    public void Drag(Node node, Vector2 way)
    {
        var (from, to) = (MiddleOf(node), MiddleOf(node) + way * UiScreen.Scale);
        Send(InputEvent.MouseMove(from), InputEvent.MouseDown(from));
        for (var part = 0.25f; part <= 1; part += 0.25f) Send(InputEvent.MouseMove(Vector2.Lerp(from, to, part)));
        Send(InputEvent.MouseUp(to));
    }

    public void Press(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        Send(InputEvent.KeyDown(key, modifiers));
        Send(InputEvent.KeyUp(key));
    }

    /// <summary>Writes into the field that has the caret. Whoever else listens to keys hears the first one.</summary>
    public void Type(string text)
    {
        if (char.IsAsciiLetter(text[0])) Press(Key.A + (char.ToUpperInvariant(text[0]) - 'A'));
        Send(InputEvent.Typed(text));
    }

    /// <summary>Taps the key of a letter.</summary>
    public void TapLetter(string letter) =>
        Tap(Find<BaseKeyboardController>()!.GetKeyboardButton(letter)?.Node ?? throw new InvalidOperationException($"There is no key \"{letter}\"."));

    /// <summary>Enters the right letter in the selected cell; with cards, lays one where it belongs.</summary>
    public void TapRightLetter()
    {
        if (Deck is null) TapLetter(WaitForCell().Data.SymbolData.ResultValue);
        else LayCard();
    }

    /// <summary>The same by the keyboard of the computer.</summary>
    public void PressRightLetter() => Press(Enum.Parse<Key>(WaitForCell().Data.SymbolData.ResultValue, ignoreCase: true));

    /// <summary>The game then waits for a cell to be chosen.</summary>
    public void TapHint() => Tap(Find<BaseHintBehaviour>()!.m_openButton.Node);

    public void TapWrongLetter()
    {
        var right = WaitForCell().Data.SymbolData.ResultValue;
        if (Deck is not null)
        {
            LayWrongCard();
            return;
        }
        Tap(Find<BaseKeyboardController>()!.KeyboardButtons.First(key => key.Symbol != right && key.KeyboardSymbolStatus != Game.Flow.Palettes.EKeyStatus.Solved).Node);
    }

    /// <summary>
    /// Who has played for long has them all. A record without one is written with any other, and a forgotten save would go unnoticed.
    /// </summary>
    void GiveEachRecordItsFile()
    {
        foreach (var model in Container.ResolveAll<DataModel>())
            if (model is FileWriter.IContent && model.Loaded.Value && !File.Exists(FileOf(model))) model.Save();
    }

    static string FileOf(DataModel model) => Path.Combine(SaveUtils.SaveDir, SaveUtils.GetBinaryFileName(model.SaveKey));

    /// <summary>Reads each record as the next start will.</summary>
    IEnumerable<string> FindForgottenSaves()
    {
        foreach (var model in Container.ResolveAll<DataModel>())
        {
            if (model is not FileWriter.IContent || !model.Loaded.Value || s_unsaved.Contains(model.GetType()) || !File.Exists(FileOf(model))) continue;
            var next = (DataModel)Activator.CreateInstance(model.GetType(), nonPublic: true)!;
            Container.Inject(next);
            next.Load();
            // Some change what they read.
            model.Persistence = model.Persistence;
            if (!Write(model).SequenceEqual(Write(next))) yield return $"{model.GetType().Name} was changed and not saved.";
        }

        static ReadOnlySpan<byte> Write(DataModel model)
        {
            var bytes = new ArrayBufferWriter<byte>();
            ((FileWriter.IContent)model).Serialize(bytes);
            return bytes.WrittenSpan;
        }
    }

    /// <summary>What is typed while a wrong letter still shakes its head does not count.</summary>
    CellController WaitForCell()
    {
        WaitPastPopups(() => !(m_dismissesPopups && IsInLesson) && Field.PrimarySelectedCell is { IsShowingMistake: false } cell && !cell.IsCompleted(),
            () => "for a cell to fill");
        return Field.PrimarySelectedCell!;
    }

    public Picture TakePicture()
    {
        if (m_gpu is null) throw new InvalidOperationException("This game doesn't draw: begin it with a pictureSize.");
        Step();
        FrameRenderer.Draw(static () => { });
        return Picture.OfScreen();
    }

    public void Dispose()
    {
        Host.Dispose();
        m_gpu?.Dispose();
        WebCall.Handler = m_previousHandler;
        Log.Written -= Listen;
    }

    /// <summary>Until the game has started: the list is one for all games of the process.</summary>
    static IDisposable LeaveOut(string[] installers)
    {
        var (parts, all) = (CoreLoaderConfigs.Load(), CoreLoaderConfigs.Load().m_installers);
        if (installers.Except(all).FirstOrDefault() is { } unknown) throw new ArgumentException($"The game has no part \"{unknown}\".");
        parts.m_installers = [.. all.Except(installers)];
        return Disposable.Create(() => parts.m_installers = all);
    }

    void Send(params ReadOnlySpan<InputEvent> inputs)
    {
        foreach (var input in inputs) InputState.Current.Send(input);
        Step();
    }

    internal static Vector2 MiddleOf(Node node) => UiScreen.ToScreen(node.TransformPoint(new Vector3(node.Rect!.Rect.Center, 0)));

    /// <summary>A level that brought something has a button of its own for going on.</summary>
    static UiComponent? FindNextButton() => Find<BaseWinPanel>() is not { } panel ? null
        : IsOpen(panel.m_aDefaultNextButton) ? panel.m_aDefaultNextButton
        : IsOpen(panel.m_rewardButton) ? panel.m_rewardButton
        : null;

    static bool IsOpen(UiComponent? control) => control?.IsWithinReach() == true;

    /// <summary>What a finger would hit in the middle of a node.</summary>
    static Node? FindTouched(Node node)
    {
        var hits = new List<RaycastResult>();
        EventSystem.Current?.RaycastAll(new PointerEventData(EventSystem.Current) { Position = MiddleOf(node) }, hits);
        return hits.Count > 0 ? hits[0].Node : null;
    }

    internal static bool IsWithin(Node? node, Node parent)
    {
        for (; node is not null; node = node.Parent)
            if (node == parent) return true;
        return false;
    }

    void Listen(LogEntry entry)
    {
        if (entry.Severity is LogSeverity.Log or LogSeverity.Warning) return;
        lock (Errors) Errors.Add(entry.Message);
    }
}
