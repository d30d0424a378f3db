using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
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

    /// <summary>What the shared picture shows around the card and the portrait on its upper edge. Below it, something that was reached may be told.</summary>
    const float SharedEdge = 16, SharedPortrait = 130;

    protected override Node Build(T panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.PopupOrder);
        var root = new Node(typeof(T).Name, rect: UiRect.Fill())
        {
            panel,
            (panel.m_canvasGroup = new CanvasGroup()),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Landscape(),
            Quote(panel.m_quoteBlockWidget = new(), panel.m_headerWidget = new()),
            new Node("Finisher", rect: UiRect.Row(140, -1283)) { (panel.m_finisherContainerWidget = new()) },
            Progress(panel.m_resultPopupProgressWidget = new()),
            Buttons(panel),
        };
        AddWayBack(panel, root);
        return root;
    }

    /// <summary>Where Escape leads: to where the level was chosen. From most results, "Next" leads there, too.</summary>
    protected virtual void AddWayBack(T panel, Node root)
    {
        foreach (var button in (ReadOnlySpan<UIButtonWidget>)[panel.m_aDefaultNextButton, panel.m_rewardButton]) button.Node.Add(new BackKey(button.m_targetButton));
    }

    /// <summary>What such a level can earn, each with its amount.</summary>
    protected virtual IEnumerable<Node> Items(ResultCurrencyWidget result, Color color)
    {
        var gain = new ResultGainItemWidget();
        return [Item(result, gain, out gain.m_icon, color, color, RewardTemplates.Row(UiRect.Box(0, 0), out gain.m_rewardWidget))];
    }

    protected static Node Item(ResultCurrencyWidget result, BaseResultCurrencyItemWidget item, out Image icon, Color iconColor, Color color, params IEnumerable<Node> parts)
    {
        var token = item.m_startFlyPoint = EventKit.Token(UiRect.Box(60, 60, anchor: Anchor.Left), out icon);
        icon.Color = iconColor;
        result.m_resultCurrencyItemWidgets.Add(item);
        return new("Earned", active: false, rect: UiRect.Box(170, 80))
        {
            item, token, parts, Kit.Text("", 50, out item.m_countText, FontWeight.Bold, color, UiRect.Fill(left: 70)),
        };
    }

    Node Quote(BaseQuoteBlockWidget block, ResultItemWidget header)
    {
        header.m_headerImage = UiRect.Row(110, -176);
        header.m_downHeaderPosition = header.m_headerImage.AnchoredPosition.Y + 60;
        var screenshot = new Node("Shared", rect: UiRect.Row(
            SharedPortrait + CardHeight + 2 * SharedEdge, -CardTop + SharedPortrait + SharedEdge, left: 80 - SharedEdge, right: 80 - SharedEdge));
        var root = new Node("Root", rect: UiRect.Fill())
        {
            new Node("Header", rect: header.m_headerImage) { header, Kit.Text("win.solved", 84, FontWeight.ExtraBold, rect: UiRect.Fill()) },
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
        return new("Summary", rect: UiRect.Row(56, -290))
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
        var next = Kit.MainButton(UiRect.Box(780, 170), out _, Kit.ButtonText("win.next", size: 66)).With(out panel.m_aDefaultNextButton);
        panel.m_defaultButton = panel.m_aDefaultNextButton.m_targetButton;
        panel.m_aDefaultButtonsBlock = new("Default", active: false, rect: UiRect.Row(170, -222)) { next };
        panel.m_rewardsBlock = new("Rewards", active: false, rect: UiRect.Row(388))
        {
            Multiplier(panel.m_resultMultiplierWidget = new() { m_purchaseId = "result" }),
            Kit.MainButton(UiRect.Box(780, 140, anchor: Anchor.Bottom), out _,
                Earned(panel.m_resultCurrencyWidget = new(), UiRect.Fill(), Color.White, Word(Kit.ButtonText("win.next", size: 56)))).With(out panel.m_rewardButton),
        };
        widget.m_targetTransform = new("Scale", rect: UiRect.Fill()) { panel.m_aDefaultButtonsBlock, panel.m_rewardsBlock };
        return new("Buttons", rect: UiRect.Row(436, -1674)) { widget, (widget.m_canvasGroup = new CanvasGroup()), widget.m_targetTransform };
    }

    /// <summary>What the multiplied result brings, over the ways to pay for it.</summary>
    Node Multiplier(ResultMultiplierWidget widget)
    {
        (widget.m_oneItemButtonsContainerSize, widget.m_moreItemButtonsContainerSize) = (new(780, 124), new(960, 124));
        var label = widget.m_multiplierLabelWidget = new();
        var factor = Word(Kit.ButtonText("", out label.m_multiplierText, Kit.Ink, 50), width: 130);
        factor.Add(label);
        factor.Add(label.m_canvasGroup = new CanvasGroup());
        var earned = Earned(widget.m_resultCurrencyWidget = new(), UiRect.Row(60, 4), Kit.Ink, factor);
        foreach (var item in widget.m_resultCurrencyWidget.m_resultCurrencyItemWidgets) item.m_isMultiplier = true;
        return new("Multiplier", rect: UiRect.Box(780, 196, anchor: Anchor.Top))
        {
            widget,
            earned,
            new Node("Pay", rect: widget.m_buttonsContainer = UiRect.Box(780, 124, anchor: Anchor.Bottom))
            {
                new RowLayout { Spacing = 24, ControlsWidth = true, ControlsHeight = true, ExpandsWidth = true, ExpandsHeight = true },
            },
        };
    }

    /// <summary>A word, and beside it what the level has earned.</summary>
    Node Earned(ResultCurrencyWidget result, UiRect rect, Color color, Node word)
    {
        result.m_layoutRebuilderWidget = new() { m_rebuildTransforms = [rect] };
        return new("Earned", rect: rect)
        {
            result, result.m_layoutRebuilderWidget, new RowLayout { Alignment = Anchor.Center, Spacing = 20 }, word, Items(result, color),
        };
    }

    static Node Word(Node text, float width = 230)
    {
        (text.Rect!.AnchorMin, text.Rect.AnchorMax, text.Rect.SizeDelta) = (Anchor.Center, Anchor.Center, new(width, 80));
        return text;
    }
}
