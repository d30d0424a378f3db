/*
 * Builds the head of the menu as one node tree and wires each widget and animation to the nodes it
 * drives. Build makes the main widget first, because the helpers fill its fields while the tree
 * grows, and some of them read what an earlier one has stored. The tree holds a locked pill, a
 * card with room for both the tasks and the secret level, and a completed pill. The unlock and
 * update animations share the card as their scale root.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The head of the menu. Until there are tasks it has the game's name, and below it a small word of what is to come.</summary>
static class DailyTaskMenuTemplate
{
    /// <summary>
    /// Head is the strip for title and timer above the rows. Lift is used as a negative top inset,
    /// so the card reaches 42 units above the rect it is given.
    /// </summary>
    const float Margin = 32, Head = 80, RowHeight = 70, Lift = 42;

    public static Node Build(UiRect rect, out DailyTaskWidget widget)
    {
        // Both animations exist before the tree does, because Flash, Locked and Spark write their
        // parts into them.
        widget = new() { m_unlockAnimation = new(), m_updateAnimation = new() };
        // Rows for a single tier only, unlike the day's bar, which has a piece for each task of
        // all tiers.
        widget.m_dailyTaskItemWidgets = [.. Enumerable.Range(0, DailyTaskProvider.TasksPerTier).Select(_ => new DailyTaskItemWidget())];
        // The order inside counts: m_partWidget has to be assigned before the text after it can be
        // stored in its m_partText.
        widget.m_unlockedRoot = new("Tasks", rect: UiRect.Fill())
        {
            (widget.m_partWidget = new()),
            Kit.Text("", 33, out widget.m_partWidget.m_partText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(170, 56, Margin + 8, 18, Anchor.BottomLeft), HorizontalAlignment.Left)
                .OneLine(),
            widget.m_dailyTaskItemWidgets.Select(Row),
            Day(widget.m_giftProgressBarWidget = new()),
        };

        // The tasks and the secret level both hang under the card, so scaling it takes either of
        // them along with the title and the timer.
        var card = widget.m_cardRoot = Kit.Card(UiRect.Fill(top: -Lift),
            Kit.Text("tasks.title", 42, out var title, FontWeight.Bold, rect: UiRect.Row(Head - 20, -14, left: Margin + 8, right: 360), alignment: HorizontalAlignment.Left)
                .OneLine(),
            Timer(widget.m_dailyTaskTimer = new()),
            Info(out widget.m_infoButton),
            widget.m_unlockedRoot,
            Secret(widget.m_secretLevelWidget = new()),
            Flash(widget.m_updateAnimation));
        widget.m_outlineImage = card.GetComponent<Shape>()!;
        widget.m_outlineImage.BorderWidth = 3;
        // The card exists only from here on, so its node is handed to the two animations now and
        // not where they are created.
        widget.m_unlockAnimation.m_scaleRoot = widget.m_updateAnimation.m_scaleRoot = card;

        // The title has no field in any widget, so this list is the only way the update animation
        // gets hold of it.
        widget.m_updateAnimation.m_targetTexts = [title, widget.m_partWidget.m_partText, widget.m_dailyTaskTimer.m_timerText];

        card.Add(new TutorialTarget { m_tutorialID = LevelLessons.DailyTasks, m_uniqueID = DailyTasksLessonTemplate.Tasks });
        // Done takes m_secretLevelWidget, which was assigned while the card was built; making this
        // tree earlier would pass it null.
        return new("DailyTasks", rect: rect)
        {
            new MayCover("It takes the place of the game's name."),
            widget, widget.m_unlockAnimation, widget.m_updateAnimation, Locked(widget), card, Done(widget.m_secretLevelWidget), Spark(widget.m_unlockAnimation),
        };
    }

    static Node Locked(DailyTaskWidget widget)
    {
        // Placed by its centre, so that it turns about its own middle. At 62 with a width of 52 it
        // covers 36 to 88, clear of the words that start at 110.
        var padlock = Kit.Icon("lock", UiRect.Box(52, 52, 62, anchor: Anchor.Left, pivot: Anchor.Center), Kit.Plum);
        widget.m_unlockAnimation.m_lockerIcon = padlock.GetComponent<Image>()!;
        // A child of the padlock, so the burst has its place at the lock wherever that stands.
        padlock.Add(RewardTemplates.Sparks(out widget.m_unlockAnimation.m_flash, reach: 0.6f));
        var pill = Kit.Pill(UiRect.Box(540, 108, 0, -200, Anchor.Top),
            Kit.Text("tasks.title", 32, FontWeight.Bold, Kit.SoftInk, UiRect.Row(44, -12, left: 110, right: 30), HorizontalAlignment.Left).OneLine(),
            Kit.Text("", 30, out widget.m_lockedText, color: Kit.SoftInk, rect: UiRect.Row(44, 12, 0, 110, 30), alignment: HorizontalAlignment.Left).OneLine(),
            padlock);
        // The button is set before the widget joins the pill, because its OnAwake subscribes to
        // it. The rattle works on the same padlock that the unlock animation later drops.
        var state = new DailyTaskLockedStateWidget { m_targetButton = new() { Transition = ControlTransition.None }, m_lockAnimation = new() { m_lockScaleRoot = padlock } };
        pill.Add(state);
        pill.Add(state.m_targetButton);
        pill.Add(state.m_lockAnimation);

        // The group sits on the root, so the unlock animation fades the game's name and the pill
        // together.
        return widget.m_lockedRoot = new("Locked", rect: UiRect.Fill())
        {
            (widget.m_unlockAnimation.m_lockedGroup = new CanvasGroup()),
            Kit.GameName(UiRect.Box(868, 140, 0, -10, Anchor.Top)),
            pill.Lit(Corners.Round),
        };
    }

    /// <summary>
    /// Invisible until the unlock animation raises its alpha, and without raycasts, so that it
    /// takes no taps from what lies under it.
    /// </summary>
    static Node Spark(DailyTaskUnlockAnimation animation) => new("Spark", rect: UiRect.Box(220, 220))
    {
        (animation.m_sparkGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = false }),
        Kit.Icon("spark", UiRect.Fill(), Kit.Gold),
    };

    /// <summary>With nothing left to do, the game has its name back.</summary>
    static Node Done(DailyTaskSecretLevelWidget secret) => secret.m_completedRoot = new("Completed", active: false, rect: UiRect.Fill())
    {
        Kit.GameName(UiRect.Box(868, 140, 0, -10, Anchor.Top)),
        Kit.Pill(UiRect.Box(540, 108, 0, -200, Anchor.Top),
            Kit.Text("tasks.title", 32, FontWeight.Bold, Kit.SoftInk, UiRect.Row(44, -12, left: 110, right: 30), HorizontalAlignment.Left).OneLine(),
            Kit.Text("", 30, out secret.m_nextTasksText, color: Kit.SoftInk, rect: UiRect.Row(44, 12, 0, 110, 30), alignment: HorizontalAlignment.Left).OneLine(),
            Kit.Icon("check", UiRect.Box(52, 52, 62, anchor: Anchor.Left, pivot: Anchor.Center), Kit.Teal)),
    };

    /// <summary>
    /// Ends 112 from the right edge to leave room for the info button, which is 84 wide and set in
    /// by 24, and so reaches to 108.
    /// </summary>
    static Node Timer(DailyTaskTimerWidget timer) => new("Timer", rect: UiRect.Box(220, Head - 20, -112, -14, Anchor.TopRight))
    {
        timer,
        Kit.Icon("clock", UiRect.Box(38, 38, 14, anchor: Anchor.Left), Kit.SoftInk),
        Kit.Text("", 33, out timer.m_timerText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Fill(left: 62), HorizontalAlignment.Left).OneLine(),
    };

    static Node Info(out UIButtonWidget button) => new Node("Info", rect: UiRect.Box(84, 84, -Margin + 8, -4, Anchor.TopRight))
    {
        new TouchArea(),
        new Button { Transition = ControlTransition.None },
        Kit.Icon("info", UiRect.Box(50, 50), Kit.SoftInk),
    }.With(out button).Lit(Corners.Round);

    static Node Row(DailyTaskItemWidget row, int index)
    {
        var bar = row.m_dailyTaskProgressBarWidget = new();
        // Aligned to the right, so a task with few points keeps them at the edge of the row.
        bar.m_brainsContainer = new("Points", rect: UiRect.Box(116, 40, -8, 4, Anchor.Right)) { new RowLayout { Alignment = Anchor.Right } };
        // Stands where the points are, since the bar shows only one of the two at a time. The
        // centred pivot lets it pop about its middle.
        bar.m_doneMark = Kit.Icon("check", UiRect.Box(44, 44, -30, 4, Anchor.Right, Anchor.Center), Kit.Teal);
        // Under its words, and so the line between the tasks as well.
        bar.m_scaleRoot = new("Bar", rect: UiRect.Fill(left: 8, right: 8))
        {
            Kit.Text("", 38, out bar.m_progressText, FontWeight.Bold, Kit.SoftInk, UiRect.Box(150, 52, -130, 4, Anchor.Right), HorizontalAlignment.Right),
            Kit.Progress(UiRect.Row(8, 0, 0), out bar.m_slider),
        };
        // Rows step down by 70 from below the head: index 0 starts at -80, index 1 at -150. This
        // one node carries the row, its bar and the fade group, so fading or scaling it takes the
        // words, points and tick along.
        return row.m_scaleRoot = new("Task", rect: UiRect.Row(RowHeight, -Head - index * RowHeight, left: Margin, right: Margin))
        {
            row,
            bar,
            (row.m_fadeGroup = new CanvasGroup()),
            (row.m_backgroundImage = new Shape { RaycastTarget = false }),
            Kit.Text("", 38, out row.m_descriptionText, FontWeight.SemiBold, rect: UiRect.Fill(left: 8, right: 250, bottom: 8), alignment: HorizontalAlignment.Left).OneLine(),
            bar.m_scaleRoot,
            bar.m_brainsContainer,
            bar.m_doneMark,
        };
    }

    static Node Day(DailyTaskGiftProgressBarWidget bar)
    {
        const int Count = DailyTaskProvider.MaxTier * DailyTaskProvider.TasksPerTier;
        // Tiers count from 1 and the division drops the remainder. With three tasks to a tier,
        // indexes 0 to 2 would get tier 1 and 3 to 5 tier 2.
        bar.m_progressBarItemWidgetList = [.. Enumerable.Range(0, Count)
            .Select(index => new DailyTaskGiftProgressBarItemWidget { m_tier = index / DailyTaskProvider.TasksPerTier + 1 })];
        // Pieces are 60 wide and step by 68, and each further tier is pushed on by another 10.
        // With three tasks to a tier, piece 2 would start at 136 and piece 3 at 204 + 10 = 214,
        // which sets the tiers apart.
        return new("Day", rect: UiRect.Row(56, 18, 0, left: 216, right: Margin + 10))
        {
            bar,
            (bar.m_group = new CanvasGroup()),
            bar.m_progressBarItemWidgetList.Select((item, index) => new Node("Piece", rect: UiRect.Box(60, 12, index * 68 + (item.m_tier - 1) * 10, anchor: Anchor.Left))
            {
                item,
                (item.m_fill = new Shape { Corners = Corners.Round, RaycastTarget = false }),
            }),
            Kit.Icon("key", UiRect.Box(50, 50, anchor: Anchor.Right), Kit.GoldEdge),
        };
    }

    static Node Secret(DailyTaskSecretLevelWidget secret)
    {
        // The words and the button begin at 280: 230 for the picture and 50 of space.
        const float Picture = 230, Left = Picture + 50;
        var mode = secret.m_dailyTaskModeWidget = new();
        // Kept in a field of its own because the unlock tween scales and turns the key alone, not
        // the box behind it.
        secret.m_key = Kit.Icon("key", UiRect.Box(120, 120), Color.White);
        // The group covers the words and the button but not the key, so they can fade in while the
        // key is turning.
        secret.m_playRoot = new("Play", rect: UiRect.Fill(left: Left))
        {
            mode,
            (secret.m_playGroup = new CanvasGroup()),
            Words("tasks.secret_open", UiRect.Row(110)),
            Kit.SecondButton(UiRect.Row(120, 14, 0), out _, Kit.ButtonText("", size: 52)).With(out mode.m_startButtonWidget),
        };
        return new("Secret", active: false, rect: UiRect.Fill(Margin + 8, Margin, Margin + 8, Head))
        {
            secret,
            Kit.Box(UiRect.Box(Picture, Picture, anchor: Anchor.Left), Kit.Plum, 48, secret.m_key),
            secret.m_playRoot,
        };

        static Node Words(string term, UiRect rect) => Kit.Text(term, 36, FontWeight.SemiBold, rect: rect, alignment: HorizontalAlignment.Left);
    }

    /// <summary>
    /// Lies over the whole card, but with alpha 0 and no raycasts it leaves the tasks visible and
    /// open to taps until the update animation uses it.
    /// </summary>
    static Node Flash(DailyTaskUpdateAnimation animation) => new("Flash", rect: UiRect.Fill())
    {
        (animation.m_fadeGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = false }),
        (animation.m_fadeImage = new Shape { Corners = Kit.CardCorner }),
        Kit.Text("tasks.new", 72, FontWeight.ExtraBold, Color.White),
    };
}
