using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

sealed class EndlessMenuPanelTemplate : Template<EndlessMenuPanel>
{
    protected override Node Build(EndlessMenuPanel panel)
    {
        panel.m_panelAnimation = new UIAnimationAlpha(Kit.ArriveTime);
        panel.m_layerOrder = Kit.ScreenOrder;
        var logo = new MenuLogoWidget();
        panel.m_uiWidgets = [logo, panel.m_endlessModeWidget = new EndlessModeWidget()];
        var campaign = EndlessMode(panel.m_endlessModeWidget);
        panel.m_defaultButton = panel.m_endlessModeWidget.m_startButtonWidget.m_targetButton;
        return new("EndlessMenuPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            Kit.Landscape(),
            new Node("Logo", rect: UiRect.Row(140, -300)) { logo, Kit.GameName(UiRect.Box(868, 140)) },
            campaign,
            Kit.IconButton("gear", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out _).With<SettingsButtonWidget>(out _),
        };
    }

    static Node EndlessMode(EndlessModeWidget widget)
    {
        var button = new EndlessModeStartButtonWidget();
        widget.m_startButtonWidget = button;
        widget.m_startButtonRoot = StartButton(button);
        return new("Campaign", rect: UiRect.Row(460, 320, 0)) { widget, widget.m_startButtonRoot, NoLevels(widget.m_noEndlessLevelsRoot = new()) };
    }

    static Node StartButton(EndlessModeStartButtonWidget widget)
    {
        var root = Kit.MainButton(UiRect.Box(780, 220), out var button,
            new Node("Number", rect: UiRect.Row(100, -34)) { Kit.Text("", 76, out widget.m_levelNumberText, FontWeight.ExtraBold, Color.White) },
            new Node("Play", rect: UiRect.Row(50, 42, 0)) { Kit.Text("", 38, out widget.m_playText, FontWeight.SemiBold, Color.White.WithAlpha(0.85f)) });
        (widget.m_targetButton, widget.m_showAtStart, widget.m_showAtEnable) = (button, false, false);
        root.Add(widget);
        // Not on the button's face, which greys everything on it while a level is being started.
        root.Add(Badge(widget));
        return root;
    }

    /// <summary>Sits on the upper edge of the button.</summary>
    static Node Badge(EndlessModeStartButtonWidget widget)
    {
        var label = Kit.Text("", 32, out var text, FontWeight.Bold, Color.White, UiRect.Box(100, 44));
        label.Add(new ManualPreferredSizeFitter { HorizontalSizing = ManualSizingMode.FitContent, VerticalSizing = ManualSizingMode.Fixed });
        var ground = new Shape { Corners = Corners.Round, RaycastTarget = false };
        var layout = new HorizontalManualLayoutGroup { HorizontalSizing = ManualSizingMode.FitContent, CrossAlignment = CrossAxisAlignment.Center };
        var view = new LevelModeDifficultyWidget
        {
            m_labelLayoutGroup = layout, m_titleText = text, m_images = [ground],
            m_difficultyVisualDatas =
            [
                new(ELevelDifficulty.Hard, Kit.Plum, "difficulty.hard", 34),
                new(ELevelDifficulty.VeryHard, Kit.Coral, "difficulty.very_hard", 34),
            ],
        };
        var presenter = new DifficultiesStartLevelModePresenter { m_view = view };
        widget.m_levelModeContainer = new StartLevelModeContainer { m_presenters = [presenter] };
        return new("Badge", rect: UiRect.Box(200, 64, anchor: Anchor.Top, pivot: Anchor.Center))
        {
            widget.m_levelModeContainer,
            presenter,
            new Node("View", active: false, rect: UiRect.Box(200, 64)) { view, ground, layout, label },
        };
    }

    static Node NoLevels(NoEndlessLevelsRootWidget widget)
    {
        var refresh = Kit.Icon("restart", UiRect.Box(64, 64), Color.White);
        var loading = Kit.Icon("restart", UiRect.Box(64, 64), Color.White);
        (widget.m_refreshIcon, widget.m_loadingIcon) = (refresh.GetComponent<Graphic>()!, loading.GetComponent<Graphic>()!);
        return new("NoLevels", active: false, rect: UiRect.Box(900, 440))
        {
            widget,
            (widget.m_canvasGroup = new CanvasGroup()),
            Kit.Card(UiRect.Fill(),
                Kit.Text("", 48, out widget.m_titleText, FontWeight.Bold, rect: UiRect.Row(70, -60, left: 40, right: 40)),
                Kit.Text("", 38, out widget.m_descriptionText, color: Kit.SoftInk, rect: UiRect.Row(100, -140, left: 60, right: 60)),
                Kit.MainButton(UiRect.Box(260, 120, 0, 50, Anchor.Bottom), out _, refresh, loading).With(out widget.m_refreshButtonWidget)),
        };
    }
}
