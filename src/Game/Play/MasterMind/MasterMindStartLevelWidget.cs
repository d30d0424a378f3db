/*
 * Adds a badge to a start button when the level sets its own number of mistakes. The presenter
 * decides through MasterMindProvider whether the badge applies, and the widget is the view it
 * refers to. Create builds both: the presenter sits on an active outer node, and the view on an
 * inner one that starts inactive.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Play;

public sealed class MasterMindStartLevelModePresenter : BaseStartLevelModePresenter
{
    [Inject] readonly MasterMindProvider m_provider = null!;

    /// <summary>
    /// A missing level or variant passes through as null, which the provider answers with false.
    /// </summary>
    public override bool CanShow(BaseLevelData? levelData) => m_provider.TryGetMasterMindMechanic(levelData?.GetCurrentLevelVariant(), out _);
}

/// <summary>Warns at a start button of a level that counts mistakes its own way.</summary>
public sealed class MasterMindStartLevelWidget : BaseStartLevelModeView
{
    [Wired] internal ManualLayoutGroup m_layoutGroup = null!;

    /// <summary>The column of the button, whose parts move apart for the badge.</summary>
    internal ManualLineLayoutGroup? m_resizeLayoutGroup;
    internal float m_hardLevelSpacing = 80;

    public override void Show(BaseLevelData levelData)
    {
        base.Show(levelData);
        // The badge takes its new width first, then the column around it is spaced and laid out
        // again. Without a column only the badge changes.
        m_layoutGroup.Recalculate();
        m_resizeLayoutGroup?.Spacing = m_hardLevelSpacing;
        m_resizeLayoutGroup?.Recalculate();
    }

    /// <summary>It goes before the badge of a difficulty.</summary>
    internal static Node Create(out MasterMindStartLevelModePresenter presenter)
    {
        var label = Kit.Text("play.lives_of_level_name", 32, FontWeight.Bold, Color.White, UiRect.Box(100, 44));
        // The width follows the translated text, while the height stays at 44. With the padding of
        // 34 at both sides, a text 150 wide makes a badge 218 wide.
        label.Add(new ManualPreferredSizeFitter { HorizontalSizing = ManualSizingMode.FitContent, VerticalSizing = ManualSizingMode.Fixed });
        var view = new MasterMindStartLevelWidget
        {
            m_layoutGroup = new HorizontalManualLayoutGroup
            {
                HorizontalSizing = ManualSizingMode.FitContent, CrossAlignment = CrossAxisAlignment.Center, Padding = new(Left: 34, Right: 34),
            },
        };
        // The negative order is what puts this badge ahead of that of a difficulty.
        presenter = new() { m_view = view, m_order = -1 };
        return new("MasterMind", rect: UiRect.Fill())
        {
            presenter,
            new Node("View", active: false, rect: UiRect.Box(200, 64))
            {
                view, new Shape { Color = Kit.Plum, Corners = Corners.Round, RaycastTarget = false }, view.m_layoutGroup, label,
            },
        };
    }
}
