/*
 * Builds the badge for levels with cards and lays it out afresh whenever it is shown. Create puts
 * the presenter on an outer node and the view on an inactive node below it, so the presenter can
 * decide while the badge itself is still hidden.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Tells at the start button that the next level is played with cards.</summary>
public sealed class SolitaireEndlessStartLevelModeView : BaseStartLevelModeView
{
    [Wired] internal ManualLayoutGroup m_layoutGroup = null!;

    public override void Show(BaseLevelData levelData)
    {
        base.Show(levelData);
        // The row's width follows its content, so it is measured after the base class has shown
        // the view.
        m_layoutGroup.Recalculate();
    }

    /// <summary>It goes before all other badges.</summary>
    internal static SolitaireEndlessStartLevelModePresenter Create()
    {
        var label = Kit.Text("solitaire.badge", 32, FontWeight.Bold, Color.White, UiRect.Box(100, 44));
        // Only the width follows the text, so translations of different length fit; the height
        // stays at 44.
        label.Add(new ManualPreferredSizeFitter { HorizontalSizing = ManualSizingMode.FitContent, VerticalSizing = ManualSizingMode.Fixed });
        var view = new SolitaireEndlessStartLevelModeView
        {
            m_layoutGroup = new HorizontalManualLayoutGroup
            {
                HorizontalSizing = ManualSizingMode.FitContent, CrossAlignment = CrossAxisAlignment.Center, Spacing = 12, Padding = new(Left: 28, Right: 34),
            },
        };
        var presenter = new SolitaireEndlessStartLevelModePresenter { m_view = view, m_order = -2 };
        // The node is discarded here because callers reach it through the presenter attached to
        // it.
        _ = new Node("Solitaire", rect: UiRect.Fill())
        {
            presenter,
            new Node("View", active: false, rect: UiRect.Box(200, 64))
            {
                view,
                new Shape { Color = Kit.Plum, Corners = Corners.Round, RaycastTarget = false },
                view.m_layoutGroup,
                Kit.Icon("cards", UiRect.Box(40, 40), Color.White),
                label,
            },
        };
        return presenter;
    }
}
