/*
 * Runs tutorial steps one after another on a small board and checks what they do to cells, fades,
 * the pointing hand and popups. The constructor starts the game, replaces its level with a short
 * text and hangs a node for the lesson in the game panel. The widgets made there are shared by the
 * steps of a test, so what one step shows can stay until another hides it. Take carries a step
 * from wiring to completion. The last test follows trackers, which report what happens in the
 * game, instead of steps.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The steps that no lesson of the game takes so far, on a small board.</summary>
public sealed class LessonStageTests : IDisposable
{
    readonly TestFolder m_folder = new();
    readonly PlayedGame m_game;
    readonly Node m_root;
    readonly TutorialWidgets m_widgets;

    public LessonStageTests()
    {
        m_game = new(m_folder.Path);
        m_game.WaitForMenu();
        m_game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = 4;
        m_game.StartLevel();
        // The tests rely on this text: k and i occur once in it, the first cell holds T, and the
        // marked i is the cell used as the sticker.
        PlayedGame.Find<EndlessGamePanel>()!.Reinit(LevelScreen.Level("<bomb set=[14-30]></bomb>The kettle s<hs>i</hs>ngs", "tea"));
        m_game.Wait(2);
        m_game.WaitForScreen("level");

        m_root = new("Lesson", rect: UiRect.Fill());
        PlayedGame.Find<EndlessGamePanel>()!.Node.Add(m_root);
        var point = new Node("Point", rect: UiRect.Box(0, 0));
        m_root.Add(point);
        m_widgets = new(
            m_game.Container.Instantiate(Template.Of<TutorialFadeWidgetTemplate>(), m_root), m_game.Container.Instantiate(Template.Of<TutorialHandTemplate>(), m_root),
            m_game.Container.Instantiate(Template.Of<TutorialPopupTemplate>(), m_root), point.Rect!);
    }

    public void Dispose()
    {
        // The game goes before the folder that it stores in, and the errors are read last, so that
        // those raised while it shuts down count too.
        m_game.Dispose();
        m_folder.Dispose();
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void They_change_what_the_board_shows_and_takes()
    {
        var cells = m_game.Field.GetCellControllers();
        var (k, sticker) = (Cell("k"), Cell("i"));

        Take(new TutorialSetIndexesToCharacters { m_tutorialIndexDataList = [new("k", 7)] });
        Assert.Equal(7, k.Data.EncryptedSymbolData?.Index);
        Take(new TutorialHideIndexesStage());
        Assert.False(k.m_cipherController.Node.ActiveSelf);
        Take(new TutorialHideIndexesStage { m_isShow = true });
        Assert.True(k.m_cipherController.Node.ActiveSelf);

        Take(new SetFieldInteractableStage());
        Assert.All(cells, cell => Assert.False(cell.m_button.IsInteractable));
        Take(new HideSelectorTutorialStage());
        Take(new SaveState());
        Assert.All(cells, cell => Assert.True(cell.m_button.IsInteractable));

        // These steps are taken first to show and then to hide, so the second round finds
        // something to take away; only the pause of the bombs gets the opposite flag.
        foreach (var isShow in (bool[])[true, false])
        {
            Take(new HighlightCellTutorialStage { m_isShow = isShow, m_targetSelectedCellIndex = k.Data.Index });
            Take(new ShowFadeTutorialStage { m_isShow = isShow });
            Take(new SelectCellsTutorialStage { m_isShow = isShow, m_letterValue = "n" });
            Take(new FadeKeyboardKeyTutorialStage { m_isShow = isShow, m_letterValue = k.Data.SymbolData.ResultValue });
            Take(new SelectLevelTimerFieldState { m_isShow = isShow });
            Take(new FadeStickerCellStage { m_isShow = isShow });
            Take(new BombsPauseFadeTutorialStage { m_isShow = !isShow });
        }

        // The cell is selected first, since the letter tapped next goes into the selected cell.
        Take(new SelectCellState { m_targetSelectedCellIndex = k.Data.Index }, k.OnCellClick);
        Take(new SelectKeyButtonState { m_targetKey = k.Data.SymbolData.ResultValue }, () => m_game.TapLetter(k.Data.SymbolData.ResultValue));
        m_game.Wait(1);
        Assert.True(k.IsCompleted());

        Take(new SelectStickerCellStage(), sticker.OnCellClick);
        m_game.TapRightLetter();
        m_game.Wait(1);
        Assert.True(sticker.IsCompleted());
        // The fade outlives the step that showed it and goes only with the step that hides it.
        Take(new FadeCompletedCellStage { m_message = "lesson.sticker" });
        Assert.True(m_widgets.Fade.HasFade(StickerCells.FadeId));
        Take(new HideStickerCellFadeStage());
        Assert.False(m_widgets.Fade.HasFade(StickerCells.FadeId));
        Take(new FadeCompletedCellStage { m_isShow = false });

        Take(new SetCellFogShowedStage());
        Take(new WaitLevelCompletedStage(), m_game.SolveLevel);

        // Finds the first cell by its letter, whatever the case, and throws if the text has no
        // such letter.
        Game.Board.CellController Cell(string letter) => cells.First(cell => cell.Data.SymbolData.ResultValue.Equals(letter, StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void They_point_to_a_button_and_wait_for_it_and_for_the_popup_of_the_tasks()
    {
        // The steps find their target by this pair of ids, so the TutorialTarget on the node and
        // the tutorialId and elementId of the steps must agree.
        const string Lesson = "lesson", Element = "button";
        var (button, mask) = (new Button { Transition = ControlTransition.None }, new Image());
        var node = new Node("Button", rect: UiRect.Box(200, 200))
        {
            new TouchArea(), button, new TutorialTarget { m_tutorialID = Lesson, m_uniqueID = Element }, new UITutorialTarget { m_button = button, m_maskImage = mask },
            new Node("Mask", rect: UiRect.Fill()) { mask },
        };
        // These parts are made with new and not by the container, so their dependencies are
        // injected by hand, before the node joins the lesson.
        foreach (var part in node.Components) m_game.Container.Inject(part);
        m_root.Add(node);

        Take(new SelectElementTutorialStage { tutorialId = Lesson, elementId = Element });
        // The node was built without a Canvas, so the one that lets it sort above the rest has
        // been added since.
        Assert.True(node.GetComponent<Canvas>()!.OverridesSorting);
        Take(new SelectElementTutorialStage { tutorialId = Lesson, elementId = Element, m_isShow = false });
        Take(new TutorialHandStage { tutorialId = Lesson, elementId = Element });
        Assert.Same(node, m_widgets.Hand.Target);
        Take(new TutorialHandStage { tutorialId = Lesson, elementId = Element, m_isShow = false });
        Take(new WaitButtonClickTutorialStage { tutorialId = Lesson, elementId = Element }, button.Click);
        Assert.Null(m_widgets.Hand.Target);
        Take(new CustomClickTargetTutorialStage { tutorialId = Lesson, elementId = Element }, button.Click);

        var progress = m_game.Container.Resolve<TutorialProgressProvider>();
        Take(new TutorialProgressStatusChangeStage { m_inProgress = true });
        Assert.True(progress.IsAnyTutorialActive());
        Take(new TutorialProgressStatusChangeStage());
        Take(new TutorialSettingsButtonEnabledStage { m_enabledSettingsButton = true });

        var panels = m_game.Container.Resolve<UIManager>();
        Take(new OpenDailyTaskPopupPanelStage(), () => panels.ShowPanel<DailyTaskInfoPopupPanel>());
        m_game.Wait(1);
        Take(new CloseDailyTaskPopupPanelStage(), () => panels.HidePanel<DailyTaskInfoPopupPanel>());
    }

    [Fact]
    public void They_say_what_a_cell_holds_and_wait_until_that_was_read()
    {
        const string Words = "{0} is {1}";
        var cell = m_game.Field.GetCellControllers()[0];
        // The index is read from the cell, while T is fixed as the first letter of the text. With
        // index 12, both popups must say "12 is T".
        var said = $"{cell.Data.EncryptedSymbolData?.Index} is T";

        var dialog = m_game.Container.Instantiate(new TutorialPopupTemplate("lesson.go_on", height: 900), m_root);
        Take(new ShowStartDialogState { m_popupWidget = dialog, m_closeButton = dialog.m_tapToContinueButton, m_cellIndex = cell.Data.Index, m_dialogTextFormat = Words },
            dialog.m_tapToContinueButton.Click);
        Take(new ShowCellInfoTutorialStage { m_cellIndex = cell.Data.Index, m_messageTextFormat = Words }, m_widgets.Popup.m_tapToContinueButton.Click);
        Assert.Equal([said, said], [dialog.m_messageText.RawText.ToString(), m_widgets.Popup.m_messageText.RawText.ToString()]);

        // The step speaks of a cell that carries an event token, so one is put on the cell with T
        // first; {0} is then the letter, not the index.
        cell.InitEventCurrency(m_game.Container.Instantiate(new CellEventCurrencyTemplate(), m_root));
        Take(new ShowEventCurrencyDialogTutorialStage { m_message = "Type {0}" });
        Assert.Equal("Type T", m_widgets.Popup.m_messageText.RawText.ToString());

        var message = new TutorialMessagePopupWidget();
        m_root.Add(new Node("Message", rect: UiRect.Box(600, 300)) { message, Kit.PlainButton(UiRect.Fill(), out var close).With(out message.m_closeButton) });
        Take(new ShowTutorialPopupWidgetStage { m_popupWidget = message }, close.Click);
    }

    [Fact]
    public void Lessons_hear_once_of_whatever_they_may_follow()
    {
        var heard = new List<string>();
        // The order is checked too: the events have to arrive as listed, so a new tracker belongs
        // at the place where Happen sets it off.
        TutorialEventTracker[] trackers =
        [
            new TutorialLevelGeneratedTracker(), new TutorialLevelStartEventTracker(), new LevelAnnouncerShowedTracker(), new DailyTaskUnlockTracker(),
            new PanelShownEventTrackerNonMeta(typeof(DailyTaskInfoPopupPanel).FullName!), new PanelShownEventTracker<DailyTaskInfoPopupPanel>(),
        ];
        foreach (var tracker in trackers)
        {
            m_game.Container.Inject(tracker);
            tracker.EventTutorialTracked += () => heard.Add(tracker.GetType().Name);
            tracker.Initialize();
            // A second Initialize must not subscribe again, or a name would be heard twice.
            tracker.Initialize();
        }

        Happen();
        Assert.Equal(trackers.Select(static tracker => tracker.GetType().Name), heard);
        // After DeInitialize the same happenings must add nothing, so the count stays at six.
        foreach (var tracker in trackers) tracker.DeInitialize();
        Happen();
        Assert.Equal(trackers.Length, heard.Count);

        void Happen()
        {
            PlayedGame.Find<EndlessGamePanel>()!.Reinit(LevelScreen.Level("The kettle sings", "tea"));
            m_game.Wait(2);
            m_game.Container.Signals.Fire<DailyTaskLockAnimationEndSignal>();
            var panels = m_game.Container.Resolve<UIManager>();
            panels.ShowPanel<DailyTaskInfoPopupPanel>();
            m_game.Wait(1);
            panels.HidePanel<DailyTaskInfoPopupPanel>();
            m_game.Wait(1);
        }
    }

    /// <param name="deed">What the step waits for.</param>
    void Take(TutorialStage stage, Action? deed = null)
    {
        var isOver = false;
        stage.Wire(m_widgets);
        var node = new Node("Step", rect: UiRect.Fill()) { stage };
        m_root.Add(node);
        stage.EventOnStageCompleted += () => isOver = true;
        stage.Handle(m_game.Container, m_game.Container.Resolve<TutorialManager>());
        // A step that waits for nothing is over at once, and one that needs a deed must still be
        // open before the deed is done. A step that does not wait for its deed therefore fails
        // here.
        Assert.Equal(deed is null, isOver);
        deed?.Invoke();
        m_game.WaitUntil(() => isOver, $"for {stage.GetType().Name}");
        node.Destroy();
    }
}
