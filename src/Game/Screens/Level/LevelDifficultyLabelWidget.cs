/*
 * Shows the name of a level's difficulty in the look that a table holds for it. The table and the
 * optional layout group are filled in by whoever builds the widget. A difficulty without an entry
 * hides the root.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Screens;

public sealed record DifficultyVisualData(ELevelDifficulty LevelDifficulty, float FontSize, string TitleTextKey, Edges RectOffset = default);

/// <summary>Names the difficulty of the level. An ordinary one has no name.</summary>
public sealed class LevelDifficultyLabelWidget : UiComponent
{
    [Wired] internal Glyphora m_difficultyText = null!;
    [Wired] internal Node m_difficultyRoot = null!;
    internal ManualLayoutGroup? m_layoutGroup;
    internal DifficultyVisualData[] m_difficultyVisualData = [];

    public void UpdateDifficultyState(ELevelDifficulty difficulty)
    {
        // The first entry that matches wins, and null means that there is none. The old text then
        // stays, but out of sight.
        var visual = Array.Find(m_difficultyVisualData, data => data.LevelDifficulty == difficulty);
        m_difficultyRoot.ActiveSelf = visual is not null;
        if (visual is null) return;
        m_difficultyText.FontSize = m_difficultyText.MaxFontSize = visual.FontSize;
        m_difficultyText.SetText(Terms.Translate(visual.TitleTextKey));
        if (m_layoutGroup is null) return;
        // The padding has to be set before the layout is recalculated.
        m_layoutGroup.Padding = visual.RectOffset;
        m_layoutGroup.Recalculate();
    }
}
