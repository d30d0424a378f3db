using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Screens;

/// <summary>Tells above the board which level it is.</summary>
public abstract class BaseQuoteProgressWidget : UiComponent, IGamePanelElement
{
    [Wired] internal Glyphora m_progressText = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal string m_localizationKey = "Level N";

    public abstract void InitializeProgress(BaseLevelData levelData);

    public void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel) => InitializeProgress(levelData);
    public void DeInitializeGamePanelElement() { }
    public void ShowElement() => Fade(1);
    public void HideElement() => Fade(0);

    protected virtual string GetTranslation(int number) => Terms.Translate(m_localizationKey, number);

    void Fade(float alpha)
    {
        Tweens.Kill(m_canvasGroup);
        m_canvasGroup.FadeTo(alpha, Kit.ArriveTime);
    }
}

/// <summary>How a level's number looks in one difficulty.</summary>
public sealed record LevelNumberDifficultyVisualData(ELevelDifficulty LevelDifficulty, float LevelNumberFontSize, Edges Padding = default);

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
