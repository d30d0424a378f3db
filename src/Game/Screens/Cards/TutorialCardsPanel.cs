using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <param name="DotImage">Shows below the cards where one is.</param>
/// <param name="ApplyWidgetText">What the button says on this card.</param>
public sealed record TutorialStep(Graphic DotImage, string ApplyWidgetText);

/// <summary>Explains the game on a few cards.</summary>
public sealed class TutorialCardsPanel : UIPanelAnimated, IGameplayPauseElement
{
    internal UIButtonWidget[] allButtons = [];
    [Wired] internal UIButtonWidget closeButton = null!, continueButton = null!;
    [Wired] internal HorizontalScrollSnap scrollSnap = null!;
    internal TutorialStep[] tutorialSteps = [];
    internal Color inactiveDotColor = Kit.PaperEdge, activeDotColor = Kit.Teal;

    int m_currentTutorialIndex;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        foreach (var button in allButtons) button.ShowWidget();
        closeButton.AddListener(ClosePanel);
        continueButton.AddListener(ProcessApply);
        scrollSnap.PageChanged += OnPageChanged;
        OnPageChanged(0);
    }

    public override void HidePanel(bool hideInstant)
    {
        scrollSnap.PageChanged -= OnPageChanged;
        closeButton.RemoveListener(ClosePanel);
        continueButton.RemoveListener(ProcessApply);
        foreach (var button in allButtons) button.HideWidget();
        base.HidePanel(hideInstant);
    }

    void OnPageChanged(int page)
    {
        m_currentTutorialIndex = page;
        continueButton.SetText(Terms.Translate(tutorialSteps[page].ApplyWidgetText));
        for (var i = 0; i < tutorialSteps.Length; i++) tutorialSteps[i].DotImage.Color = i == page ? activeDotColor : inactiveDotColor;
    }

    void ProcessApply()
    {
        if (m_currentTutorialIndex + 1 < tutorialSteps.Length) scrollSnap.ChangePage(m_currentTutorialIndex + 1);
        else ClosePanel();
    }

    void ClosePanel()
    {
        continueButton.Interactable = closeButton.Interactable = false;
        scrollSnap.PageChanged -= OnPageChanged;
        InvokeHidePanel();
    }
}
