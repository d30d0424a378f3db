using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

/// <summary>Explains picture books on a few cards. The first time there is no way past them, and each is reported.</summary>
public class ThematicsEventTutorialPanel : BaseEventTutorialPanel
{
    public const string TutorialType = "ThematicEvent";

    [Wired] internal UIButtonWidget m_closeButton = null!, m_continueButton = null!;
    [Wired] internal EventPagesWidget m_pages = null!;
    [Wired] internal TutorialStepEventAnalytics m_tutorialStepEventAnalytics = null!;

    /// <summary>One for each card.</summary>
    internal ThematicsEventInfoPageWidget[] m_pageWidgets = [];

    int m_cardsSeen;

    bool IsTutorial => Data is { ShowCloseButton: false };

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_tutorialStepEventAnalytics.SetTutorialDetails(Data!.TutorialDetails);
        m_closeButton.Node.ActiveSelf = !IsTutorial;
        if (IsTutorial) m_continueButton.Node.Add(new BackKey(m_continueButton.m_targetButton));
        Subscribe(m_closeButton.EventButtonClick, _ => OnClosePanel());
        Subscribe(m_continueButton.EventButtonClick, _ => ProcessApply());
        m_pages.PageChanged += OnPageChanged;
        OnPageChanged(0);
    }

    protected override void OnClosePanel()
    {
        if (IsTutorial) SendEndTutorialAnalytics(m_pages.Count - 1);
        base.OnClosePanel();
    }

    protected virtual void SendStartTutorialAnalytics(int card) => m_tutorialStepEventAnalytics.SendStartStepAnalytics(card + 1, $"card_{card + 1}");
    protected virtual void SendEndTutorialAnalytics(int card) => m_tutorialStepEventAnalytics.SendEndStepAnalytics(card + 1, $"card_{card + 1}");

    void ProcessApply()
    {
        if (m_pages.CurrentPage + 1 < m_pages.Count) m_pages.SelectPage(m_pages.CurrentPage + 1);
        else OnClosePanel();
    }

    void OnPageChanged(int card)
    {
        m_continueButton.SetText(Terms.Translate(m_pageWidgets[card].m_applyWidgetText));
        foreach (var page in m_pageWidgets) page.HideWidget();
        m_pageWidgets[card].ShowWidget();
        for (; IsTutorial && m_cardsSeen <= card; m_cardsSeen++)
        {
            if (m_cardsSeen > 0) SendEndTutorialAnalytics(m_cardsSeen - 1);
            SendStartTutorialAnalytics(m_cardsSeen);
        }
    }
}

/// <summary>A card, which is told when it comes into view and leaves it.</summary>
public class ThematicsEventInfoPageWidget : UiComponent
{
    /// <summary>What the button says below it.</summary>
    internal string m_applyWidgetText = "win.next";

    public virtual void ShowWidget() { }
    public virtual void HideWidget() { }
}

/// <summary>Shows again and again how the last piece of a picture opens.</summary>
public sealed class ThematicsEventTutorialRevealAnimationWidget : ThematicsEventInfoPageWidget
{
    static readonly PositionMarkData[] s_marks = [.. Enumerable.Range(1, 4).Select(level => new PositionMarkData { Position = level / 4f, Value = level })];

    [Wired] internal BookPuzzleImageController m_pieces = null!;
    [Wired] internal Node m_pictureRoot = null!;
    internal float m_startDelay = 1, m_animationDelay = 1;

    public override void ShowWidget()
    {
        HideWidget();
        new Sequence(this).AppendPause(m_startDelay)
            .Append(m_pieces.PlayProgressAnimation(s_marks.Length))
            .Append(m_pictureRoot.ScaleTo(1.08f, 0.15f))
            .Append(m_pictureRoot.ScaleTo(1, 0.15f))
            .AppendPause(m_animationDelay)
            .OnComplete(ShowWidget);
    }

    public override void HideWidget()
    {
        Tweens.Kill(this);
        m_pieces.SetProgress(s_marks.Length - 2);
        m_pictureRoot.LocalScale = Vector3.One;
    }

    protected override void OnAwake() => m_pieces.Init(s_marks);
    protected override void OnDestroyed() => Tweens.Kill(this);
}

sealed class ThematicsEventTutorialPanelTemplate : BookTutorialPanelTemplate<ThematicsEventTutorialPanel>;

abstract class BookTutorialPanelTemplate<T> : Template<T> where T : ThematicsEventTutorialPanel, new()
{
    protected override Node Build(T panel)
    {
        var root = Kit.Popup(panel,
            Kit.Title("event.how"),
            EventKit.Pages(new(780, 640), out panel.m_pages),
            Kit.MainButton("win.next", out _).With(out panel.m_continueButton),
            EventKit.CloseCross(out panel.m_closeButton));
        root.Add(panel.m_tutorialStepEventAnalytics = new() { m_tutorialType = ThematicsEventTutorialPanel.TutorialType });

        var reveal = new ThematicsEventTutorialRevealAnimationWidget { m_pieces = new() };
        reveal.m_pictureRoot = Harbour(UiRect.Box(340, 340), new Node("Pieces", rect: UiRect.Fill()) { reveal.m_pieces });
        foreach (var (text, picture) in FirstCards()) Card(new(), text, picture);
        Card(reveal, "book.how_pieces", reveal.m_pictureRoot);
        Card(new() { m_applyWidgetText = "event.got_it" }, "book.how_keep", Harbour(UiRect.Box(340, 340),
            Kit.Box(UiRect.Box(110, 110, 30, -20, Anchor.BottomRight), Kit.Teal, Corners.Round, Kit.Icon("check", UiRect.Box(64, 64), Color.White))));
        return root.AboveEventPanels(panel);

        void Card(ThematicsEventInfoPageWidget card, string text, Node picture)
        {
            panel.m_pageWidgets = [.. panel.m_pageWidgets, card];
            var words = Kit.Text(text, 42, color: Kit.SoftInk, rect: UiRect.Row(200, 0, 0, left: 20, right: 20));
            panel.m_pages.AddPage(new("Card", rect: UiRect.Fill()) { card, EventKit.Stage(UiRect.Row(420), picture), words });
        }
    }

    /// <summary>Those that tell how to come by the levels.</summary>
    protected virtual (string Text, Node Picture)[] FirstCards() => [("book.how_levels", EventKit.Word("P GE"))];

    static Node Harbour(UiRect rect, Node over) => new("Picture", rect: rect)
    {
        new Shape { Sprite = Resources.Load<Sprite>("book-sample"), Corners = 28, RaycastTarget = false },
        over,
    };
}
