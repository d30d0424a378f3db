using System.Globalization;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Player;

/// <summary>
/// What somebody meets who plays the shipped game by keys, from the guided start on, without a mistake: before each level, what came between it
/// and the last one, how many keys that took, and how much there is to find.
/// </summary>
/// <param name="pictures">Gets a picture of whatever a key answers, and of each board; null for none.</param>
sealed class Diary(PlayedGame game, TextWriter diary, string? pictures)
{
    /// <summary>These are there all the time, or come and go by themselves.</summary>
    static readonly HashSet<string> s_screens =
    [
        "EffectsPanelRoot", "MenuCountersPanel", "EndlessMenuPanel", "EndlessGamePanel", "EndlessWinPanel", "GameplayLoadingPanel", "ComboFeedbackPanel",
        "HighlightBoosterActivationPanel", "AnnouncerPopupPanel",
    ];

    readonly List<string> m_met = [];
    HashSet<string> m_shown = [];
    int m_keys, m_idleFrames, m_pictures;
    bool m_isPlaying;

    int Level => game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber;

    public void Play(int lastLevel)
    {
        game.UsesKeys = true;
        game.Answering += words => m_met.Add($"\"{words}\"");
        while (Level <= lastLevel)
        {
            NoteNewPanels();
            var wasPlaying = m_isPlaying;
            m_isPlaying = game.ScreenName == "level" && !game.Field.IsFieldCompleted();
            if (m_isPlaying && !wasPlaying)
            {
                Write();
                Draw();
            }
            if (m_isPlaying) TypeLetter();
            else if (game.FollowGuide()) m_keys++;
            // Nobody presses a key in each frame.
            else if (++m_idleFrames % 30 == 0) Answer();
            else game.Host.Step();
        }
    }

    void NoteNewPanels()
    {
        var shown = Scene.FindAll<AbstractUiPanel>().Select(static panel => panel.GetType().Name).Where(static name => !s_screens.Contains(name)).ToHashSet();
        m_met.AddRange(shown.Except(m_shown));
        m_shown = shown;
    }

    void Write()
    {
        // Also another hand of cards.
        if (m_met.Count == 0 && (m_keys == 0 || PlayedGame.Deck is not null)) return;
        var cells = game.Field.GetCellControllers().FindAll(static cell => !cell.Data.IsPunctuation);
        var (mask, hints) = (LevelDataProvider.CurrentData?.GetCurrentLevelVariant()?.CurrentCodeType, game.Container.Resolve<HintStorageModel>().Data.HintCount);
        diary.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{Level,3}  {m_keys,2} keys  {cells.Count(static cell => !cell.IsCompleted()),2} of {cells.Count} letters hidden ({mask})  "
            + $"{hints} hints  {string.Join(", ", m_met)}"));
        m_met.Clear();
        (m_keys, m_idleFrames) = (0, 0);
    }

    void Draw()
    {
        if (pictures is not null) game.TakePicture().Save(Path.Combine(pictures, $"{Level}-{++m_pictures:000}.png"));
    }

    void TypeLetter()
    {
        game.Field.GetCellControllers().Find(static cell => cell.BombView?.BombData.BombState == BombState.Active)?.OnCellClick();
        if (PlayedGame.Deck is not null) game.TapRightLetter();
        else if (game.Field.PrimarySelectedCell is { IsShowingMistake: false } cell && !cell.IsCompleted()) game.PressRightLetter();
        else game.Host.Step();
    }

    void Answer()
    {
        Draw();
        m_keys++;
        // What Enter doesn't answer in a while, Escape has to; but only Enter leads on from the menu.
        if (!game.FollowLesson()) game.Press(m_idleFrames > 15 * 60 && m_idleFrames % 300 == 0 ? Key.Escape : Key.Return);
    }
}
