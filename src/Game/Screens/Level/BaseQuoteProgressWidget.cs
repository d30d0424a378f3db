using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Screens;

/// <summary>Tells above the board which level it is.</summary>
public abstract class BaseQuoteProgressWidget : FadingGamePanelElement
{
    [Wired] internal Glyphora m_progressText = null!;
    internal string m_localizationKey = "Level N";

    public abstract void InitializeProgress(BaseLevelData levelData);

    public override void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel) => InitializeProgress(levelData);

    protected virtual string GetTranslation(int number) => Terms.Translate(m_localizationKey, number);
}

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
        m_progressText.SetText(GetTranslation(EndlessStorageModel.CurrentLevelNumber));
        UpdateDifficulty(levelData.GetCurrentLevelVariant()?.Difficulty ?? ELevelDifficulty.Easy);
    }

    void UpdateDifficulty(ELevelDifficulty difficulty)
    {
        m_difficultyLabelWidget?.UpdateDifficultyState(difficulty);
        if (Array.Find(m_levelNumberDifficultyVisualDatas, data => data.LevelDifficulty == difficulty) is not { } visual) return;
        m_progressText.FontSize = m_progressText.MaxFontSize = visual.LevelNumberFontSize;
        if (m_layoutGroup is null) return;
        m_layoutGroup.Padding = visual.Padding;
        m_layoutGroup.Recalculate();
    }
}

/// <summary>Counts the levels of the month.</summary>
public sealed class MonthlyQuoteProgressWidget : BaseQuoteProgressWidget
{
    public MonthlyQuoteProgressWidget() => m_localizationKey = "Day N";

    [Inject] MonthlyEventLevelsConfig LevelsConfig { get; set; } = null!;
    [Inject] User User { get; set; } = null!;

    public override void InitializeProgress(BaseLevelData levelData)
    {
        var month = LevelsConfig.Bundles.Find(bundle => bundle.BundleId == User.Data.LevelsData.CurrentLevelsBundle.Value);
        var index = month?.IndexOf(levelData.GetLevelId()) ?? -1;
        m_progressText.SetText(index < 0 ? "" : GetTranslation(index + 1));
    }
}
