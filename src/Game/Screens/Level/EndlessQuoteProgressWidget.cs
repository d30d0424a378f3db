/*
 * Writes the current endless level number into the title and fits its look to the difficulty.
 * InitializeProgress sets the text first, then UpdateDifficulty passes the difficulty to the label
 * and applies the matching font size and padding.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Screens;

/// <summary>How a level's number looks in one difficulty.</summary>
public sealed record LevelNumberDifficultyVisualData(ELevelDifficulty LevelDifficulty, float LevelNumberFontSize, Edges Padding = default)
{
    /// <summary>Where the number stands when its frame has room to spare.</summary>
    public Vector2 TextAnchor { get; init; } = Anchor.Center;
}

public sealed class EndlessQuoteProgressWidget : BaseQuoteProgressWidget
{
    internal LevelDifficultyLabelWidget? m_difficultyLabelWidget;
    internal LevelNumberDifficultyVisualData[] m_levelNumberDifficultyVisualDatas = [];
    internal ManualLayoutGroup? m_layoutGroup;

    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;

    public override void InitializeProgress(BaseLevelData levelData)
    {
        // The number comes from the endless storage, not from the level data.
        m_progressText.SetText(GetTranslation(EndlessStorageModel.CurrentLevelNumber));
        // A level without a current variant is treated as Easy.
        UpdateDifficulty(levelData.GetCurrentLevelVariant()?.ToldDifficulty ?? ELevelDifficulty.Easy);
    }

    void UpdateDifficulty(ELevelDifficulty difficulty)
    {
        m_difficultyLabelWidget?.UpdateDifficultyState(difficulty);
        // Without a matching entry the number keeps the size and padding it had before; the label
        // has been updated all the same.
        if (Array.Find(m_levelNumberDifficultyVisualDatas, data => data.LevelDifficulty == difficulty) is not { } visual) return;
        m_progressText.FontSize = m_progressText.MaxFontSize = visual.LevelNumberFontSize;
        if (m_layoutGroup is null) return;
        m_layoutGroup.Padding = visual.Padding;
        // Applies the new padding to the column.
        m_layoutGroup.Recalculate();
    }
}
