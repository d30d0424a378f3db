using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens.Layouts;

namespace Zarnock.Game.Screens;

/// <summary>
/// Kept for its name: the number of a level is shown by the <see cref="BaseQuoteProgressWidget"/>.
/// A level's number on a button or card. That of a hard level stands in a frame, with the name of its difficulty.
/// </summary>
public class LevelNumberWidget : UiComponent
{
    [Wired] internal Glyphora m_defaultLevelNumberText = null!, m_hardLevelNumberText = null!;
    [Wired] internal Node m_difficultyRoot = null!;
    [Wired] internal LayoutRebuilderWidget m_layoutRebuilderWidget = null!;
    [Wired] internal LayoutGroup m_horizontalOrVerticalLayoutGroup = null!;
    internal string m_levelNumberTextKey = "Level N";
    internal LevelDifficultyLabelWidget? m_difficultyLabelWidget;
    internal LevelNumberDifficultyVisualData[] m_levelNumberDifficultyVisualDatas = [];

    public virtual void ShowWidget(int levelNumber)
    {
        var text = Terms.Translate(m_levelNumberTextKey, levelNumber);
        m_defaultLevelNumberText.SetText(text);
        m_hardLevelNumberText.SetText(text);
    }

    public void UpdateDifficulty(BaseLevelData levelData)
    {
        var difficulty = levelData.GetCurrentLevelVariant()?.ToldDifficulty ?? ELevelDifficulty.Easy;
        var isEasy = difficulty == ELevelDifficulty.Easy;
        (m_defaultLevelNumberText.Enabled, m_difficultyRoot.ActiveSelf) = (isEasy, !isEasy);
        if (isEasy) return;

        m_difficultyLabelWidget?.UpdateDifficultyState(difficulty);
        if (Array.Find(m_levelNumberDifficultyVisualDatas, data => data.LevelDifficulty == difficulty) is not { } visual) return;
        (m_horizontalOrVerticalLayoutGroup.Alignment, m_horizontalOrVerticalLayoutGroup.Padding) = (visual.TextAnchor, visual.Padding);
        m_hardLevelNumberText.FontSize = m_hardLevelNumberText.MaxFontSize = visual.LevelNumberFontSize;
        m_layoutRebuilderWidget.Rebuild();
    }
}
