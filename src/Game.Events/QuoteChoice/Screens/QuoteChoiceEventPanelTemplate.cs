using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>From the top: how far the player is, their ink, the reels, what these say, and the one thing to do.</summary>
sealed class QuoteChoiceEventPanelTemplate : Template<QuoteChoiceEventPanel>
{
    const float ReelsTop = 900, ReelStep = 325;

    static UiRect Way => UiRect.Box(780, 200, 0, 190, Anchor.Bottom);

    protected override Node Build(QuoteChoiceEventPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.ScreenOrder);
        var close = Kit.IconButton("cross", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out var back).With(out panel.m_closeButton);
        close.Add(new BackKey(back));
        var home = Kit.MainButton(Way, out _, Kit.IconText("home", "book.home", 62)).With(out panel.m_homeButton).AsDefault();
        home.ActiveSelf = false;
        var hand = Template.Of<TutorialHandTemplate>().Create();

        return new("QuoteChoiceEventPanel", rect: UiRect.Fill())
        {
            panel, new CanvasGroup(), new Shape { Color = Kit.Paper }, new WindowGround(),
            Kit.Skyline(300, Kit.Plum.WithAlpha(0.09f)),
            Kit.Title("choice.title", UiRect.Row(104, -220, left: 60, right: 60), size: 76),
            EventKit.Timer(UiRect.Row(56, -330), out panel.m_eventTimerWidget),
            Tiers(panel.m_tierWidget = new()),
            Summary(panel.m_summaryWidget = new()),
            Reels(panel.m_spinController = new() { m_tutorialHand = hand }),
            Counter(panel.m_counterWidget = new()),
            Play(panel), Refill(panel.m_rewardedRefillWidget = new()), home,
            new Node("Ticks", rect: UiRect.Fill()) { (panel.m_completedAnimation = new() { m_spinController = panel.m_spinController }) },
            new Node("Sparks", rect: UiRect.Row(QuoteChoiceKit.ReelHeight, -ReelsTop)) { RewardTemplates.Sparks(out panel.m_doneParticleSystem) },
            hand.Node,
            Kit.IconButton("question", UiRect.Box(96, 96, -156, -56, Anchor.TopRight), out _).With(out panel.m_infoButton), close,
        };
    }

    static Node Tiers(QuoteChoiceTierWidget widget) => Kit.Card(UiRect.Box(940, 220, 0, -430, Anchor.Top), new Node("Tiers", rect: UiRect.Fill(50, 30, 50, 36))
    {
        widget, new RowLayout { Alignment = Anchor.Center, Spacing = 30, ControlsWidth = true, ExpandsWidth = true },
    });

    static Node Counter(QuoteChoiceCounterWidget widget)
    {
        widget.m_container = new("Drops", rect: UiRect.Fill(left: 30, right: 220)) { new RowLayout { Alignment = Anchor.Center } };
        widget.m_fullRoot = Kit.Text("choice.full", 36, FontWeight.Bold, Kit.SoftInk, Note()).OneLine();
        widget.m_timerRoot = InkTimer(36, Note());
        var pill = Kit.Pill(UiRect.Box(480, 100, 0, -695, Anchor.Top), widget.m_container, widget.m_fullRoot, widget.m_timerRoot);
        pill.Add(widget);
        return pill;

        static UiRect Note() => UiRect.Box(190, 60, -30, anchor: Anchor.Right);
    }

    static Node InkTimer(float size, UiRect rect)
    {
        var timer = new QuoteChoiceInkTimerWidget();
        var text = Kit.Text("", size, out timer.m_timerText, FontWeight.Bold, Kit.SoftInk, rect).OneLine();
        text.Add(timer);
        return text;
    }

    static Node Reels(QuoteChoiceSpinController controller)
    {
        // They stop one after the other.
        controller.m_spinElements =
        [
            new QuoteChoiceThemeSpinElement { m_dataCount = 9 },
            new QuoteChoiceLengthSpinElement { m_dataCount = 12 },
            new QuoteChoiceMoodSpinElement { m_dataCount = 15 },
        ];
        return new("Reels", rect: UiRect.Row(QuoteChoiceKit.ReelHeight, -ReelsTop)) { controller, controller.m_spinElements.Select(Reel) };
    }

    static Node Reel(QuoteChoiceSpinElement reel, int index)
    {
        var tier = reel.m_tierCompleteAnimation = new();
        var window = QuoteChoiceKit.Reel(reel, QuoteChoiceKit.ReelRect(), out tier.m_frameImage, new Node("Banner", rect: UiRect.Fill())
        {
            (tier.m_banner = new CanvasGroup { Alpha = 0 }), (tier.m_tierBackground = new Shape { Corners = 44, RaycastTarget = false }),
            Kit.ButtonText("", out tier.m_tierText, Kit.Ink, 52),
        });
        window.Add(tier);

        var name = reel.Category.ToString();
        return new(name, rect: QuoteChoiceKit.ReelRect((index - 1) * ReelStep))
        {
            Kit.Text($"choice.{name.ToLowerInvariant()}", 34, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(50, 62)).OneLine(),
            window, Reroll(reel.m_rerollWidget = new(reel.Category)),
        };
    }

    static Node Reroll(QuoteChoiceRerollWidget widget) => new("Reroll", rect: UiRect.Box(230, 104, 0, -134, Anchor.Bottom))
    {
        widget,
        Kit.RaisedButton(UiRect.Fill(), Kit.Plum, Kit.PlumEdge, out _, Kit.Icon("restart", UiRect.Box(56, 56), Color.White)).With(out widget.m_freeButton),
        Kit.SecondButton(UiRect.Fill(), out _,
            NoticeSign.Create(UiRect.Box(48, 48, -36)), Kit.Icon("restart", UiRect.Box(52, 52, 36), Color.White)).With(out widget.m_adsButton),
        (widget.m_lastRoot = Kit.Text("choice.last", 32, FontWeight.SemiBold, Kit.SoftInk, UiRect.Fill(left: -30, right: -30)).OneLine().Later()),
    };

    static Node Summary(QuoteChoiceSummaryWidget widget)
    {
        var paper = Kit.Card(UiRect.Fill(),
            Kit.Text("", 46, out widget.m_themeText, FontWeight.SemiBold, rect: UiRect.Fill(60, 104, 60, 30)).WithEvenLines(),
            Kit.Text("", 36, out widget.m_detailsText, color: Kit.SoftInk, rect: UiRect.Row(56, 44, 0, left: 40, right: 40)).OneLine());
        paper.Add(widget.m_paper = new CanvasGroup { Alpha = 0 });
        return new("Summary", rect: UiRect.Box(940, 280, 0, -1530, Anchor.Top)) { widget, paper };
    }

    static Node Play(QuoteChoiceEventPanel panel)
    {
        var widget = panel.m_modeWidget = new();
        var button = Kit.MainButton(Way, out widget.m_targetButton,
            Kit.Text("", 70, out widget.m_levelNumberText, FontWeight.ExtraBold, Color.White, UiRect.Row(94, -28)),
            Kit.Text("", 38, out widget.m_playText, FontWeight.SemiBold, Color.White, UiRect.Row(50, 34, 0)));
        button.ActiveSelf = false;
        button.AsDefault().Add(widget);
        button.Add(EndlessMenuPanelTemplate.Badge(out widget.m_levelModeContainer));
        return button;
    }

    static Node Refill(QuoteChoiceRewardedRefillWidget widget) => new("Refill", active: false, rect: Way)
    {
        widget,
        Kit.SecondButton(UiRect.Fill(), out _, Kit.ButtonText("", size: 70),
            NoticeSign.Create(UiRect.Box(64, 64, -120)), Kit.Icon("drop", UiRect.Box(72, 72, 100), Color.White)).With(out widget.m_getExtraInkButton).AsDefault(),
        (widget.m_refillTimerRoot = Kit.Pill(UiRect.Box(520, 150), Kit.Icon("drop", UiRect.Box(72, 72, -160), Kit.Plum), InkTimer(56, UiRect.Fill(left: 140, right: 40)))),
    };
}
