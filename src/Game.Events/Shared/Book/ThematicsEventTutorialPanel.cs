/*
 * Leads the player through the cards that explain a book. ShowPanel wires the buttons and shows
 * card 0; after that the continue button turns the page, and OnPageChanged answers with the card
 * and its button text. On the last card the same button closes the panel. When the data asks for
 * no close button, the panel is a tutorial and reports the start and end of its cards.
 */
using Zarnock.Engine;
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

    /// <summary>
    /// How many cards have had their start reported. It never goes down, so paging back reports
    /// nothing twice.
    /// </summary>
    int m_cardsSeen;

    bool IsTutorial => Data is { ShowCloseButton: false };

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_tutorialStepEventAnalytics.SetTutorialDetails(Data!.TutorialDetails);
        m_closeButton.Node.ActiveSelf = !IsTutorial;
        // The cross is hidden here, so the back key works the continue button instead.
        if (IsTutorial) m_continueButton.Node.Add(new BackKey(m_continueButton.m_targetButton));
        Subscribe(m_closeButton.EventButtonClick, _ => OnClosePanel());
        Subscribe(m_continueButton.EventButtonClick, _ => ProcessApply());
        m_pages.PageChanged += OnPageChanged;
        // No page change announces the first card, so it is shown by hand.
        OnPageChanged(0);
    }

    protected override void OnClosePanel()
    {
        // A card's end is otherwise reported when the next one starts; the last has no next, so
        // closing reports it.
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
        // All are hidden first, which also stops the animation of the card that was left.
        foreach (var page in m_pageWidgets) page.HideWidget();
        m_pageWidgets[card].ShowWidget();
        // Makes up for cards that were jumped over: from card 0 straight to card 2 it sends the
        // end of card_1, the start and end of card_2, and the start of card_3.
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

sealed class ThematicsEventTutorialPanelTemplate : BookTutorialPanelTemplate<ThematicsEventTutorialPanel>;
