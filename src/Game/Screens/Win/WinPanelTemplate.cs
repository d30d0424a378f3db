using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>What the results of all modes look like: the saying in the evening over the town, and below it one clear way on.</summary>
abstract class WinPanelTemplate<T> : Template<T> where T : BaseWinPanel, new()
{
    /// <summary>From the top of the screen.</summary>
    const float CardTop = 540, CardHeight = 726;

    protected override Node Build(T panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.PopupOrder);
        return new(typeof(T).Name, rect: UiRect.Fill())
        {
            panel,
            (panel.m_canvasGroup = new CanvasGroup()),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Landscape(),
            Quote(panel.m_quoteBlockWidget = new()),
            new Node("Finisher", rect: UiRect.Row(140, -1283)) { (panel.m_finisherContainerWidget = new()) },
            Progress(panel.m_resultPopupProgressWidget = new()),
            Buttons(panel),
        };
    }

    /// <summary>Besides the <see cref="IWinGain"/>, on the button that takes a reward as it is and on that which multiplies it.</summary>
    protected virtual IEnumerable<Node> Currency(T panel, bool isExtra) => [];

    Node Quote(BaseQuoteBlockWidget block)
    {
        var screenshot = new Node("Shared", rect: UiRect.Row(CardHeight + 240, -CardTop + 170));
        var root = new Node("Root", rect: UiRect.Fill())
        {
            Kit.Text("win.solved", 84, FontWeight.ExtraBold, rect: UiRect.Row(110, -150)),
            Summary(block),
            Kit.Card(UiRect.Row(CardHeight, -CardTop, left: 80, right: 80)),
            screenshot,
            new Node("Sayings", rect: block.m_quoteItemsContainer = UiRect.Row(CardHeight, -CardTop, left: 80, right: 80)),
            Stages(block.m_complexLevelProgressWidget = new()),
        };
        block.m_root = root.Rect!;
        return new("Quote", rect: UiRect.Fill())
        {
            block,
            (block.m_canvasGroup = new CanvasGroup()),
            (block.m_shareTransformWidget = new ShareTransformWidget { m_screenShotTransform = screenshot.Rect! }),
            root,
        };
    }

    /// <summary>Which level, how long it took, and whether without help.</summary>
    static Node Summary(BaseQuoteBlockWidget block)
    {
        var timer = block.m_levelTimerWidget = new QuoteLevelTimerWidget { m_textKey = "win.time" };
        return new("Summary", rect: UiRect.Row(56, -264))
        {
            new RowLayout { Alignment = Anchor.Center, ControlsWidth = true, ControlsHeight = true },
            Part(out block.m_titleText),
            Timer(),
            (block.m_withoutHints = Part(out _, "win.no_hints")),
        };

        // Levels with stages tell no time, and it takes its own node away.
        Node Timer()
        {
            timer.m_root = Part(out timer.m_timerText);
            timer.m_root.Add(timer);
            return timer.m_root;
        }

        static Node Part(out Glyphora label, string text = "") => Kit.Text(text, 38, out label, FontWeight.SemiBold, Kit.Ink.WithAlpha(0.75f), UiRect.Box(100, 56));
    }

    static Node Stages(ComplexLevelProgressQuoteWidget widget) =>
        new("Stages", active: false, rect: UiRect.Box(240, 72, 0, -CardTop - CardHeight + 90, Anchor.Top))
        {
            widget,
            new Node("Dots", rect: widget.m_buttonsContainer = UiRect.Fill()),
        };

    Node Progress(ResultPopupProgressWidget widget)
    {
        widget.m_showItemParameters = new TweenAnchorMoveParameters().Lasting(0.35f, TweenEase.OutCubic);
        widget.m_hideItemParameters = new TweenAnchorMoveParameters { TargetPosition = new(-1080, 0) }.Lasting(0.3f, TweenEase.InQuad);
        return new("Progress", rect: UiRect.Fill())
        {
            widget,
            new Node("Parts", rect: UiRect.Fill()) { (widget.m_parts = new(ScreenPlace.ResultProgress)) },
        };
    }

    Node Buttons(T panel)
    {
        var widget = panel.m_buttonsBlockWidget = new();
        var next = Kit.MainButton(UiRect.Box(780, 190), out _, Kit.ButtonText("win.next", size: 66)).With(out panel.m_aDefaultNextButton);
        panel.m_defaultButton = panel.m_aDefaultNextButton.m_targetButton;
        panel.m_aDefaultButtonsBlock = new("Default", active: false, rect: UiRect.Row(190, -60)) { next };
        panel.m_rewardsBlock = new("Rewards", active: false, rect: UiRect.Row(326, 30))
        {
            Kit.MainButton(UiRect.Box(780, 150, anchor: Anchor.Top), out _, Gains(panel, isExtra: false, Kit.ButtonText("win.next", size: 56))).With(out panel.m_rewardButton),
            Kit.SecondButton(UiRect.Box(780, 150, anchor: Anchor.Bottom), out _,
                Gains(panel, isExtra: true, Kit.ButtonText("", out panel.m_extraMultiplierText, size: 56))).Glaring().With(out panel.m_extraRewardButton),
        };
        // Enter may lead past the menu; Escape leads there.
        foreach (var button in (ReadOnlySpan<UIButtonWidget>)[panel.m_aDefaultNextButton, panel.m_rewardButton]) button.Node.Add(new BackKey(button.m_targetButton));
        widget.m_targetTransform = new("Scale", rect: UiRect.Fill()) { panel.m_aDefaultButtonsBlock, panel.m_rewardsBlock };
        return new("Buttons", rect: UiRect.Row(420, -1690)) { widget, (widget.m_canvasGroup = new CanvasGroup()), widget.m_targetTransform };
    }

    /// <summary>What a button says, and beside it what it brings.</summary>
    Node Gains(T panel, bool isExtra, Node text)
    {
        var gain = new WinGainWidget();
        if (isExtra) panel.m_extraGainWidget = gain;
        else panel.m_gainWidget = gain;
        (text.Rect!.AnchorMin, text.Rect.AnchorMax, text.Rect.SizeDelta) = (Anchor.Center, Anchor.Center, new(230, 80));
        return new("Gains", rect: UiRect.Fill())
        {
            new RowLayout { Alignment = Anchor.Center, Spacing = 20 },
            isExtra ? [Kit.Icon("play", UiRect.Box(56, 56), Color.White)] : (Node[])[],
            text,
            Currency(panel, isExtra),
            new Node("Gain", active: false, rect: UiRect.Box(170, 80))
            {
                gain,
                EventKit.Token(UiRect.Box(60, 60, anchor: Anchor.Left), out gain.m_icon),
                RewardTemplates.Row(UiRect.Box(0, 0), out gain.m_rewardWidget),
                Kit.Text("", 50, out gain.m_rewardCounter, FontWeight.Bold, Color.White, UiRect.Fill(left: 70)),
            },
        };
    }
}
