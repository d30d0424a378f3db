using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens.Animations;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

sealed class MenuCountersPanelTemplate : Template<MenuCountersPanel>
{
    const float Side = 40, Height = 96, Top = -56;

    protected override Node Build(MenuCountersPanel panel)
    {
        var group = new CanvasGroup();
        panel.m_panelAnimation = new CustomUIPanelCombinedAnimation(
            new CustomUIAlphaAnimation(group, Kit.Fade(1), Kit.Fade(0)),
            new UIAnchoredPositionAnimation(Kit.Slide(0, 0), Kit.Slide(0, Height - Top, TweenEase.InQuad)) { MoveRootName = "Bar" });
        panel.m_layerOrder = Kit.ScreenOrder + 1;
        var counters = new MenuCountersContainerWidget { m_targetTransform = UiRect.Fill(right: 252) };
        counters.m_layoutGroup = new HorizontalManualLayoutGroup { Spacing = 34, CrossAlignment = CrossAxisAlignment.Center };
        return new("MenuCountersPanel", rect: UiRect.Row(Height, Top, left: Side, right: Side))
        {
            panel,
            group,
            new Node("Bar", rect: UiRect.Fill())
            {
                new Node("Counters", rect: counters.m_targetTransform)
                {
                    counters, counters.m_layoutGroup,
                    EnergyCounterTemplate.Build(UiRect.Box(EnergyCounterTemplate.Width, Height), out _),
                    DailyTaskCounterWidget.Create(Height),
                    SkipItsCounterWidget.Create(UiRect.Box(SkipItsCounterWidget.Width, Height), SkipItPlacementType.Default, "skipit_menu", priority: 2, out _),
                },
            },
        };
    }
}
