using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Player;

/// <summary>
/// Taps, types, waits and ends the game at random, and never waits for a screen to be ready. Whatever it does, nothing may go wrong, nothing
/// that it has earned may be lost, and a sensible player must be able to take over. The same seed does the same again.
/// </summary>
public sealed class Monkey : IDisposable
{
    const int DeedsBetweenTakeovers = 150, DeedsTold = 120;

    static readonly Key[] s_keys = [Key.Escape, Key.Escape, Key.Return, Key.Return, Key.Tab, Key.Backspace, Key.LeftArrow, Key.RightArrow, Key.UpArrow, Key.DownArrow, Key.Space,
        Key.F1, Key.F2];

    readonly string m_folder;
    readonly bool m_hasAllFeatures;
    readonly RandomSource m_random;
    readonly ManualClock m_clock = new();
    readonly (int Weight, Func<string> Do)[] m_deeds;
    readonly List<string> m_story = [];

    PlayedGame m_game;

    // What the player has earned.
    int m_levelNumber;
    (string Letters, int Mistakes)? m_board;
    bool m_isWon, m_isLost;

    /// <param name="level">Where it begins, as the player counts.</param>
    /// <param name="hasAllFeatures">It then also stays away for days. Boards are not compared: there are other modes, and boosters fill in letters.</param>
    public Monkey(string folder, int seed, int level, bool hasAllFeatures = false)
    {
        (m_folder, m_random, m_levelNumber, m_hasAllFeatures) = (folder, new(seed), level, hasAllFeatures);
        m_deeds =
        [
            (70, () => Type(RightKey())),
            (6, () => Type(AnyLetter())),
            (3, () => Type(AnyLetter(), AnyLetter(), RightKey())),
            (14, () => Type(Any(s_keys))),
            (25, () => Tap(AnyControl())),
            (4, () => Tap(AnyControl(), AnyControl())),
            (4, Drag),
            (25, () => Wait(m_random.Range(1, 12))),
            (8, () => Wait(m_random.Range(12, 100))),
            (2, Guess),
            (2, WatchNotice),
            (2, Stutter),
            (1, GoAway),
            (1, () => Restart(isKilled: m_random.Range(0, 2) == 0)),
        ];
        // Each seed meets other events of the year.
        if (hasAllFeatures) m_clock.Advance(TimeSpan.FromDays(seed * 47 % 365));
        m_game = Start();
        if (hasAllFeatures && level == 1) return;
        m_game.WaitForMenu();
        m_game.SkipToLevel(level);
        Restart(isKilled: false);
    }

    /// <summary>How often each thing has come about, for whoever wants to know that the monkey got around.</summary>
    public Dictionary<string, int> Counts { get; } = [];

    /// <summary>Where a picture of what went wrong is to be written. Drawing takes time: ask for it only with a seed that fails.</summary>
    static string? PicturePath => Environment.GetEnvironmentVariable("MONKEY_PICTURE");

    EndlessStorage Campaign => m_game.Container.Resolve<EndlessStorageModel>().Data;

    /// <exception cref="InvalidOperationException">Tells what is wrong, and the last things that were done.</exception>
    public void Play(int deeds)
    {
        for (var i = 1; i <= deeds; i++)
        {
            var lot = m_random.Range(0, m_deeds.Sum(deed => deed.Weight));
            m_story.Add(Array.Find(m_deeds, deed => (lot -= deed.Weight) < 0).Do());
            if (m_game.Host.IsQuitting) m_story.Add(Restart(isKilled: false));
            if (i % DeedsBetweenTakeovers == 0) TakeOver();
        }
    }

    public void Dispose() => m_game.Dispose();

    PlayedGame Start()
    {
        var game = new PlayedGame(m_folder, PicturePath is null ? null : new Vector2Int(540, 1166), m_clock, features: m_hasAllFeatures ? PlayedGame.AllFeatures : null);
        var signals = game.Container.Signals;
        m_isWon = m_isLost = false;
        game.Container.Resolve<UIManager>().EventPanelShow += panel => m_story.Add($"<{panel.GetType().Name}>");
        game.Container.Resolve<StateManagerProxy>().StateEnterSubscribers.Subscribe(state => m_story.Add($"[{state.GetType().Name}]"));
        signals.Subscribe<LevelEnterSignal>(CheckBoard);
        signals.Subscribe<LevelEndMoveCompletedSignal>(() =>
        {
            if (!m_isWon && !m_isLost) m_board = ReadBoard();
        });
        signals.Subscribe<LevelFailedSignal>(() => End("lost", ref m_isLost));
        signals.Subscribe<LevelEndSignal>(end =>
        {
            if (end.IsWin) End("won", ref m_isWon);
        });
        signals.Subscribe<LevelReviveSignal>(() =>
        {
            (m_isLost, m_board) = (false, ReadBoard());
            Count("revived");
        });
        signals.Subscribe<LevelCompletedSignal>(() =>
        {
            if (!m_hasAllFeatures) m_levelNumber++;
        });
        signals.Subscribe<HintSpendSignal>(() => Count("hint"));
        signals.Subscribe<LanguageChangedSignal>(() => m_board = null);
        return game;

        void End(string how, ref bool hasEnded)
        {
            if (m_isWon || m_isLost) m_game.Errors.Add($"A level that was over is {how}.");
            (hasEnded, m_board) = (true, null);
            Count(how);
        }
    }

    void CheckBoard()
    {
        m_isWon = m_isLost = false;
        if (m_hasAllFeatures) Count($"{m_game.Container.Resolve<LevelModeProvider>().GetCurrentLevelMode()} level");
        if (m_hasAllFeatures || m_board is not { } left) return;
        Count("taken up");
        if (ReadBoard() != left) m_game.Errors.Add($"The level was left at {left}, and goes on at {ReadBoard()}.");
    }

    (string, int) ReadBoard() => (m_game.BoardText, PlayedGame.Find<FieldCounterController>()?.UsedCount ?? 0);

    void Count(string what)
    {
        Counts[what] = Counts.GetValueOrDefault(what) + 1;
        m_story.Add($"[{what}]");
    }

    void Step(double seconds = 1 / 60d)
    {
        m_game.Host.Step(seconds);
        if (m_game.Errors.Count > 0) throw Failure(string.Join('\n', m_game.Errors));
    }

    /// <summary>Closes what is in the way, and must come to a level that takes a letter.</summary>
    void TakeOver()
    {
        m_story.Add("a player takes over");
        for (var second = 0; second < 200; second++)
        {
            Wait(60);
            // Something may lie over the lesson, and is closed then.
            if (second % 10 < 9 && (m_game.FollowLesson() || m_game.FollowGuide())) continue;
            if (m_game.ScreenName == "level")
            {
                var before = m_game.BoardText;
                if (PlayedGame.Deck is null) Type(RightKey());
                else m_game.LayCard();
                // The key may have to end a flourish first.
                Wait(30);
                // A lesson that has come meanwhile, or a note about a bomb, keeps the key until it was read.
                if (m_game.IsInLesson || m_game.ScreenName != "level") continue;
                if (m_game.BoardText == before) throw Failure("The level takes no letter.");
                if (m_hasAllFeatures) m_levelNumber = Math.Max(m_levelNumber, Campaign.CurrentLevelNumber);
                if (Campaign.CurrentLevelNumber != m_levelNumber) throw Failure($"This is level {Campaign.CurrentLevelNumber}.");
                if (m_game.Container.Resolve<HintStorageModel>().Data.HintCount < 0) throw Failure("More hints were used than there were.");
                return;
            }
            if (m_game.Container.Resolve<EnergyController>() is { CurrentEnergyCount: 0, TimeForEnergy: var wait }) m_clock.Advance(wait.Duration());
            // What has only just come up is looked at first, and a notice is read to its end.
            if (second % 10 == 9) Type(Key.Escape);
            else if (m_game.ScreenName is not null || PlayedGame.Find<BaseLosePopup>() is not null) Type(Key.Return);
        }
        throw Failure($"There is no way to a level. Within reach: {string.Join(", ", Controls().Where(control => control.IsWithinReach()).Select(control => control.Node.Name))}.");
    }

    /// <summary>All in one frame.</summary>
    string Type(params Key[] keys)
    {
        foreach (var key in keys)
        {
            InputState.Current.Send(InputEvent.KeyDown(key));
            if (key is >= Key.A and <= Key.Z && m_game.Host.Platform.TextInput.IsActive) InputState.Current.Send(InputEvent.Typed($"{key}"));
        }
        Step();
        foreach (var key in keys) InputState.Current.Send(InputEvent.KeyUp(key));
        return string.Join('+', keys);
    }

    /// <summary>One after another, without a frame to spare.</summary>
    string Tap(params Node?[] nodes)
    {
        foreach (var place in nodes.Select(node => node is null ? AnyPlace() : PlayedGame.MiddleOf(node)).ToArray())
        {
            InputState.Current.Send(InputEvent.MouseMove(place));
            InputState.Current.Send(InputEvent.MouseDown(place));
            InputState.Current.Send(InputEvent.MouseUp(place));
            Step();
        }
        return $"tap {string.Join(" and ", nodes.Select(node => $"{node?.Parent?.Name}/{node?.Name}"))}";
    }

    string Drag()
    {
        var (from, to) = (AnyPlace(), AnyPlace());
        foreach (var input in (InputEvent[])[InputEvent.MouseMove(from), InputEvent.MouseDown(from), InputEvent.MouseMove(to), InputEvent.MouseUp(to)])
        {
            InputState.Current.Send(input);
            Step();
        }
        return $"drag from {from} to {to}";
    }

    string Wait(int frames)
    {
        for (var i = 0; i < frames; i++) Step();
        return $"{frames} frames";
    }

    /// <summary>Without haste, so that every wrong letter counts.</summary>
    string Guess()
    {
        var guesses = new List<string>();
        for (var i = 0; i < 4; i++)
        {
            guesses.Add(Type(AnyLetter()));
            Wait(50);
        }
        return $"guess {string.Join(", ", guesses)}";
    }

    /// <summary>Asks for one, where the result of a level offers it, and reads what is shown to its end.</summary>
    string WatchNotice()
    {
        if (PlayedGame.Find<BaseWinPanel>()?.m_resultMultiplierWidget.Buttons is [var offer, ..] && offer.IsWithinReach()) Tap(offer.Node);
        else if (!IsNoticeShown()) return "no notice";
        Wait(400);
        return IsNoticeShown() ? $"a notice, {Type(Key.Return)}" : "no notice any more";

        static bool IsNoticeShown() => Scene.FindAll<AbstractUiPanel>().Exists(panel => panel.Node.Name == "Notice");
    }

    string Stutter()
    {
        Step(1 / 3d);
        return "a slow frame";
    }

    string GoAway()
    {
        var minutes = m_random.Range(0, m_hasAllFeatures && m_random.Range(0, 3) == 0 ? 9 * 24 * 60 : 45);
        m_game.Host.SetFocused(false);
        m_game.Host.SetPaused(true);
        // As in a window that nobody has touched for a while.
        m_game.Host.LowMemory.Run();
        Gpu.Current.ReleaseUnusedShaders();
        m_clock.Advance(TimeSpan.FromMinutes(minutes));
        m_game.Host.Step();
        // A question for the server's time that was under way has rightly run out.
        m_game.Errors.RemoveAll(error => error.EndsWith("таймаут", StringComparison.Ordinal));
        m_game.Host.SetPaused(false);
        m_game.Host.SetFocused(true);
        return $"away for {minutes} minutes";
    }

    /// <param name="isKilled">The game is not told, and gets no further frame.</param>
    string Restart(bool isKilled)
    {
        m_story.Add(isKilled ? "killed" : "quit");
        if (!isKilled)
        {
            // Not by its own Quit, which minds what is unsaved: a level is written at the end of a move, and the monkey leaves in the middle of one.
            m_game.Host.Quit();
            m_game.Host.Run();
        }
        m_game.Dispose();
        // What is cut off in the middle may complain here; a process that is killed has no time for that.
        if (!isKilled && m_game.Errors.Count > 0) throw Failure(string.Join('\n', m_game.Errors));
        m_game = Start();
        // Mostly the loading is waited for: the monkey would do little else otherwise.
        if (m_random.Range(0, 5) > 0)
            for (var frame = 0; frame < 600 && m_game.ScreenName is null; frame++) Step();
        Count("started");
        return "back";
    }

    /// <summary>Keys and cells are many, and would leave few taps to the other controls. Null stands for anywhere.</summary>
    Node? AnyControl()
    {
        var wantsRare = m_random.Range(0, 3) > 0;
        var kinds = Controls().GroupBy(control => control.Node.Name.Length == 1 ? "key" : control.Node.Name).ToArray();
        return kinds.Length == 0 || m_random.Range(0, 10) == 0 ? null : Any([.. wantsRare ? Any(kinds) : kinds.SelectMany(kind => kind)]).Node;
    }

    static List<Button> Controls() => Scene.FindAll<Button>();

    /// <summary>With cards, it goes on to the next cell until the hand has the one that is wanted.</summary>
    static Key RightKey() => PlayedGame.Find<BaseFieldController>()?.PrimarySelectedCell?.Data.SymbolData.ResultValue is not { } letter ? Key.Return
        : PlayedGame.Deck?.HandController.Model.FindSlot(letter) < 0 ? Key.RightArrow
        : Enum.Parse<Key>(letter, ignoreCase: true);

    Key AnyLetter() => Key.A + m_random.Range(0, 26);

    Vector2 AnyPlace() => UiScreen.PixelSize * new Vector2(m_random.Range(0, 1000), m_random.Range(0, 1000)) / 1000;

    T Any<T>(T[] items) => items[m_random.Range(0, items.Length)];

    InvalidOperationException Failure(string what)
    {
        if (PicturePath is not null) m_game.TakePicture().Save(PicturePath);
        return new($"{what}\nAt level {m_levelNumber}, with {string.Join(", ", Scene.FindAll<AbstractUiPanel>().Select(panel => panel.Node.Name))}, "
            + $"after: {string.Join(", ", m_story.TakeLast(DeedsTold))}.");
    }
}
