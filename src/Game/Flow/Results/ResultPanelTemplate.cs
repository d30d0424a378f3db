/*
 * Builds the node tree of the result panel and wires its widgets. Build creates the widgets,
 * groups them into the queues that ResultPanel plays, and then lays them out in a popup. Widget
 * wraps each one in a node with a fixed height and the shared fade, while Stack makes a node as
 * high as its content. WithoutGap switches a node off once it has faded, so that the layout can
 * close up.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens.Animations;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Kept for its name: players meet what <c>WinPanelTemplate</c> builds.</summary>
sealed class ResultPanelTemplate : Template<ResultPanel>
{
    /// <summary>
    /// The node comes with each call and nothing about it is kept, so a single instance serves
    /// every widget.
    /// </summary>
    static readonly WithoutGap s_fade = new(new UIAlphaAnimation(Kit.Fade(1, 0.2f), Kit.Fade(0, 0.1f)));

    protected override Node Build(ResultPanel panel)
    {
        var title = new ResultTitleWidget { m_winGroup = Kit.Title("result.won", UiRect.Fill()), m_loseGroup = Kit.Title("result.lost", UiRect.Fill()) };
        var level = new ResultLevelWidget();
        var model = new Model3DWidget { m_holder = new UI3DObject { m_borderBounds = new(new(-150, -150, -150), new(150, 150, 150)) } };
        // The keys are 0.3 at both ends and 0.7 in the middle, which bends the row of stars into a
        // symmetric arch.
        var bow = new AnimationCurve(new CurveKey(0, 0.3f), new CurveKey(0.5f, 0.7f), new CurveKey(1, 0.3f));
        var stars = new StarsWidget { m_layout = new UICurveLayoutGroup { m_animationCurve = bow }, m_starTemplate = new StarTemplate() };
        var accuracy = new AccuracyWidget();
        var parameter = new TargetParameterWidget();
        var position = new LeaderboardPositionWidget { m_crown = Kit.Icon("trophy", UiRect.Box(80, 80, 20, anchor: Anchor.Left), Kit.Gold) };
        var money = new MoneyProfitWidget();
        var next = new ResultNextButtonWidget();
        var restart = new ResultRestartButtonWidget();
        // Queues run side by side, and the widgets within one follow each other. Only money and
        // next share a queue: the continue button waits until the money widget has hidden, or
        // comes at once when the session has no data for money.
        panel.m_resultWidgetQueues = [new(title), new(level), new(model), new(stars), new(accuracy), new(parameter), new(position), new(money, next), new(restart)];
        // The out arguments below set the widgets' texts and buttons, so no widget may be shown
        // before this call has been evaluated.
        return Kit.Popup(panel,
            Widget(title, 90, title.m_winGroup, title.m_loseGroup),
            Widget(level, 60, Kit.Text("", 44, out level.m_levelText, color: Kit.SoftInk)),
            Widget(model, 320, new Node("Model", rect: UiRect.Box(0, 0)) { model.m_holder }),
            Widget(stars, 200, new Node("Stars", rect: UiRect.Box(400, 200)) { stars.m_layout }),
            Widget(accuracy, 130, Kit.Text("", 44, out accuracy.m_text, FontWeight.Bold, rect: UiRect.Fill(bottom: 50)),
                Kit.Progress(UiRect.Box(600, 36, anchor: Anchor.Bottom), out accuracy.m_slider)),
            Widget(parameter, 60, Kit.Text("", 44, out parameter.m_targetParameterText)),
            Widget(position, 90, position.m_crown, Kit.Text("", 56, out position.m_positionText, FontWeight.Bold)),
            Money(money),
            Widget(next, 170, Kit.MainButton("common.continue", out next.m_button, UiRect.Fill())),
            Widget(restart, 150, Kit.PlainButton("common.start_again", out restart.m_button, UiRect.Fill())));
    }

    static Node Widget(UiAnimatedWidget widget, float height, params IEnumerable<Node> children)
    {
        var node = new Node(widget.GetType().Name, rect: UiRect.Box(100, height)) { widget, new CanvasGroup(), children };
        // The animator is bound to the node and can only be made once that exists.
        widget.m_uiPanelAnimator = new UIPanelTweenAnimator(node, s_fade);
        return node;
    }

    /// <summary>
    /// Puts the profit, both groups of buttons and the refusal in one column. The group with a
    /// multiplier and the one without are columns of their own, so each can be switched off as a
    /// whole.
    /// </summary>
    static Node Money(MoneyProfitWidget money)
    {
        // Where the coins panel has its counter.
        money.m_coinsPanelAnchorPosition = new(220, -56, 0);
        money.m_multiplierRectTransform = Column("Multiplier",
            Kit.Text("", 48, out money.m_multiplierProfitText, FontWeight.Bold, Kit.GoldInk, UiRect.Box(100, 60)),
            Kit.SecondButton(UiRect.Box(100, 170), out money.m_multiplierYesButton, Kit.ButtonText("", out money.m_multiplierYesTitleText, size: 56)));
        money.m_noMultiplierRectTransform = Column("No multiplier",
            Kit.MainButton("common.continue", out money.m_noMultiplierContinue),
            Kit.MainButton("common.continue", out money.m_noMultiplierContinueShort, UiRect.Box(100, 120)),
            Kit.PlainButton("common.start_again", out money.m_noMultiplierReplay),
            Kit.PlainButton("common.start_again", out money.m_noMultiplierReplayShort, UiRect.Box(100, 110)));
        var widget = Widget(money, 100,
            Kit.Text("", 64, out money.m_moneyProfitText, FontWeight.ExtraBold, rect: UiRect.Box(100, 80)),
            money.m_multiplierRectTransform,
            money.m_noMultiplierRectTransform,
            Kit.TextButton("result.no_thanks", out money.m_NoThanksButton));
        // The height of 100 given to Widget is not final here: the fitter that Stack adds takes
        // the height from the content.
        return Stack(widget);
    }

    /// <summary>Lets the others close ranks when something has gone.</summary>
    sealed class WithoutGap(UIAnimation animation) : UIAnimation
    {
        /// <summary>
        /// Does not switch the node on again after a hide. ResultPanel does that before it calls
        /// ShowWidget, and any other caller has to do the same.
        /// </summary>
        public override void Show(Node node, bool showInstant, Action? onCompleted) => animation.Show(node, showInstant, onCompleted);

        public override void Hide(Node node, bool hideInstant, Action? onCompleted) => animation.Hide(node, hideInstant, () =>
        {
            // Switched off before onCompleted, so whoever is told of the end already finds the
            // node gone from the layout.
            node.ActiveSelf = false;
            onCompleted?.Invoke();
        });
    }

    static Node Column(string name, params IEnumerable<Node> children) => Stack(new(name, rect: UiRect.Box(100, 100)) { children });

    /// <summary>
    /// Changes the node it is given and returns that same node, so calls can be nested.
    /// </summary>
    static Node Stack(Node node)
    {
        node.Add(new ColumnLayout { Spacing = 24, ControlsWidth = true, ExpandsWidth = true });
        node.Add(new SizeFitter { Height = SizeFit.Preferred });
        return node;
    }
}
