using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>The screen of the endless campaign's levels.</summary>
public class EndlessGamePanel : BaseGamePanel
{
    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;
    [Inject] EndlessTutorialProvider EndlessTutorialProvider { get; set; } = null!;
    [Inject] EndlessRemoteLevelsLoader EndlessRemoteLevelsLoader { get; set; } = null!;
    [Inject] ChangeLevelOnDefeatRemoteConfig ChangeLevelOnDefeatRemoteConfig { get; set; } = null!;
    [Inject] EndlessLevelsCountProvider EndlessLevelsCountProvider { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    protected override string BannerPlacement => "Banner_endless";

    protected override ELevelMode GetLevelMode() => ELevelMode.Endless;

    protected override void ShowMenu() => PoolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();

    protected override void Init(BaseLevelData? levelData)
    {
        if (levelData is null)
        {
            Leave();
            return;
        }
        base.Init(levelData);
        // A defeat may lead to a level of the next bundle.
        if (ChangeLevelOnDefeatRemoteConfig.ChangeLevelOnDefeatData.IsEnabled && EndlessLevelsCountProvider.IsNextBundleExists)
            EndlessRemoteLevelsLoader.TryLoadNextBundle();
    }

    /// <summary>In the first level the lesson brings it.</summary>
    protected override void ShowKeyboard()
    {
        if (EndlessTutorialProvider.CanShowKeyboardAtStart()) base.ShowKeyboard();
    }

    protected override void IncreaseAttemptsCount()
    {
        var storage = EndlessStorageModel.Data;
        if (!storage.AttemptsCountIncreased) storage.AttemptsCount++;
        storage.AttemptsCountIncreased = false;
        EndlessStorageModel.Save();
    }

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        InvokeHidePanel();
    }
}

sealed class EndlessGamePanelTemplate : GamePanelTemplate<EndlessGamePanel, EndlessGamePlayInstaller>
{
    protected override Node Title() => LevelTitle();

    internal static Node LevelTitle()
    {
        var (number, difficulty) = (new EndlessQuoteProgressWidget(), new LevelDifficultyLabelWidget());
        difficulty.m_difficultyVisualData = [new(ELevelDifficulty.Hard, 30, "difficulty.hard"), new(ELevelDifficulty.VeryHard, 30, "difficulty.very_hard")];
        number.m_difficultyLabelWidget = difficulty;
        difficulty.m_difficultyRoot = Kit.Text("", 30, out difficulty.m_difficultyText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(42));
        number.m_levelNumberDifficultyVisualDatas = [new(ELevelDifficulty.Easy, 44), new(ELevelDifficulty.Hard, 44), new(ELevelDifficulty.VeryHard, 44)];
        var column = new VerticalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center, Spacing = 4 };
        number.m_layoutGroup = column;
        return new("Title", rect: UiRect.Box(440, 112, 0, -56, Anchor.Top))
        {
            number,
            difficulty,
            column,
            (number.m_canvasGroup = new CanvasGroup()),
            Kit.Text("", 44, out number.m_progressText, FontWeight.Bold, rect: UiRect.Row(56)),
            difficulty.m_difficultyRoot,
        };
    }
}
