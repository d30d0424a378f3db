/*
 * Supplies the title for the endless level screen: the level's number with a line for its
 * difficulty below, centred in a column. The number's widget holds the difficulty's widget and the
 * column, since it updates both when a level is set.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Screens;

sealed class EndlessGamePanelTemplate : GamePanelTemplate<EndlessGamePanel, EndlessGamePlayInstaller>
{
    protected override Node Title() => LevelTitle();

    internal static Node LevelTitle()
    {
        var (number, difficulty) = (new EndlessQuoteProgressWidget(), new LevelDifficultyLabelWidget());
        // Easy has no entry here, while the number's list below covers it as well.
        difficulty.m_difficultyVisualData = [new(ELevelDifficulty.Hard, 35, "difficulty.hard"), new(ELevelDifficulty.VeryHard, 35, "difficulty.very_hard")];
        number.m_difficultyLabelWidget = difficulty;
        // Made before the tree because the widget needs the node itself, not only its text. Its
        // row of 48 and the number's 60 together fit the title's height of 112.
        difficulty.m_difficultyRoot = Kit.Text("", 35, out difficulty.m_difficultyText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(48)).OneLine();
        number.m_levelNumberDifficultyVisualDatas = [new(ELevelDifficulty.Easy, 44), new(ELevelDifficulty.Hard, 44), new(ELevelDifficulty.VeryHard, 44)];
        var column = new VerticalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center };
        number.m_layoutGroup = column;
        return new("Title", rect: UiRect.Box(TitleWidth, 112, 0, -56, Anchor.Top))
        {
            number,
            difficulty,
            column,
            (number.m_canvasGroup = new CanvasGroup()),
            Kit.Text("", 44, out number.m_progressText, FontWeight.Bold, rect: UiRect.Row(60)).OneLine(),
            difficulty.m_difficultyRoot,
        };
    }
}
