using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Screens;

/// <summary>How a difficulty looks on a badge.</summary>
public sealed record LevelModeDifficultyVisualData(ELevelDifficulty Difficulty, Color BackgroundColor, string TitleTextKey, int Padding);

/// <summary>Warns of a hard level at its start button.</summary>
public sealed class LevelModeDifficultyWidget : BaseStartLevelModeView
{
    [Wired] internal ManualLayoutGroup m_labelLayoutGroup = null!;
    [Wired] internal Glyphora m_titleText = null!;
    internal Graphic[] m_images = [];
    internal LevelModeDifficultyVisualData[] m_difficultyVisualDatas = [];

    /// <summary>The column of the button, whose parts move apart for the badge.</summary>
    internal ManualLineLayoutGroup? m_layoutGroup;
    internal float m_defaultSpacing = 41, m_hardLevelSpacing = 80;

    public override void Show(BaseLevelData levelData)
    {
        base.Show(levelData);
        InitializeDifficulty(levelData.GetCurrentLevelVariant()!.ToldDifficulty);
    }

    public override void Hide()
    {
        ResizeBaseRoot(isHardLevel: false);
        base.Hide();
    }

    public void InitializeDifficulty(ELevelDifficulty difficulty)
    {
        if (Array.Find(m_difficultyVisualDatas, data => data.Difficulty == difficulty) is not { } visual)
        {
            Hide();
            return;
        }
        m_labelLayoutGroup.Padding = m_labelLayoutGroup.Padding with { Left = visual.Padding, Right = visual.Padding };
        foreach (var image in m_images) image.Color = visual.BackgroundColor;
        m_titleText.SetText(Terms.Translate(visual.TitleTextKey));
        ResizeBaseRoot(difficulty != ELevelDifficulty.Easy);
        m_labelLayoutGroup.Recalculate();
    }

    void ResizeBaseRoot(bool isHardLevel)
    {
        if (m_layoutGroup is null) return;
        m_layoutGroup.Spacing = isHardLevel ? m_hardLevelSpacing : m_defaultSpacing;
        m_layoutGroup.Recalculate();
    }
}
