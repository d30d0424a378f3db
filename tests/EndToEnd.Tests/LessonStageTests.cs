using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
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
        PlayedGame.Find<EndlessGamePanel>()!.Reinit(LevelScreen.Level("The kettle s<hs>i</hs>ngs", "tea"));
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

        foreach (var isShow in (bool[])[true, false])
        {
            Take(new HighlightCellTutorialStage { m_isShow = isShow, m_targetSelectedCellIndex = k.Data.Index });
            Take(new ShowFadeTutorialStage { m_isShow = isShow });
            Take(new SelectCellsTutorialStage { m_isShow = isShow, m_letterValue = "n" });
            Take(new FadeKeyboardKeyTutorialStage { m_isShow = isShow, m_letterValue = k.Data.SymbolData.ResultValue });
            Take(new SelectLevelTimerFieldState { m_isShow = isShow });
        }

        k.OnCellClick();
        Take(new SelectKeyButtonState { m_targetKey = k.Data.SymbolData.ResultValue }, () => m_game.TapLetter(k.Data.SymbolData.ResultValue));
        m_game.Wait(1);
        Assert.True(k.IsCompleted());

        sticker.OnCellClick();
        m_game.TapRightLetter();
        m_game.Wait(1);
        Assert.True(sticker.IsCompleted());
        Take(new FadeCompletedCellStage { m_message = "lesson.sticker" });
        Assert.True(m_widgets.Fade.HasFade(StickerCells.FadeId));
        Take(new FadeCompletedCellStage { m_isShow = false });

        Take(new SetCellFogShowedStage());
        Take(new WaitLevelCompletedStage(), m_game.SolveLevel);

        Game.Board.CellController Cell(string letter) => cells.First(cell => cell.Data.SymbolData.ResultValue.Equals(letter, StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void They_point_to_a_button_and_wait_for_it_and_for_the_popup_of_the_tasks()
    {
        const string Lesson = "lesson", Element = "button";
        var (button, mask) = (new Button { Transition = ControlTransition.None }, new Image());
        var node = new Node("Button", rect: UiRect.Box(200, 200))
        {
            new TouchArea(), button, new TutorialTarget { m_tutorialID = Lesson, m_uniqueID = Element }, new UITutorialTarget { m_button = button, m_maskImage = mask },
            new Node("Mask", rect: UiRect.Fill()) { mask },
        };
        foreach (var part in node.Components) m_game.Container.Inject(part);
        m_root.Add(node);

        Take(new SelectElementTutorialStage { tutorialId = Lesson, elementId = Element });
        Assert.True(node.GetComponent<Canvas>()!.OverridesSorting);
        Take(new SelectElementTutorialStage { tutorialId = Lesson, elementId = Element, m_isShow = false });
        Take(new TutorialHandStage { tutorialId = Lesson, elementId = Element });
        Assert.Same(node, m_widgets.Hand.Target);
        Take(new TutorialHandStage { tutorialId = Lesson, elementId = Element, m_isShow = false });
        Take(new WaitButtonClickTutorialStage { tutorialId = Lesson, elementId = Element }, button.Click);
        Assert.Null(m_widgets.Hand.Target);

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

    /// <param name="deed">What the step waits for.</param>
    void Take(TutorialStage stage, Action? deed = null)
    {
        var isOver = false;
        stage.Wire(m_widgets);
        var node = new Node("Step", rect: UiRect.Fill()) { stage };
        m_root.Add(node);
        stage.EventOnStageCompleted += () => isOver = true;
        stage.Handle(m_game.Container, m_game.Container.Resolve<TutorialManager>());
        Assert.Equal(deed is null, isOver);
        deed?.Invoke();
        m_game.WaitUntil(() => isOver, $"for {stage.GetType().Name}");
        node.Destroy();
    }
}
