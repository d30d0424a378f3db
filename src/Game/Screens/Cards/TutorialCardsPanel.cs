using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>Explains the game on a few cards.</summary>
public sealed class TutorialCardsPanel : UIPanelAnimated, IGameplayPauseElement
{
    internal UIButtonWidget[] allButtons = [];
    [Wired] internal UIButtonWidget closeButton = null!, continueButton = null!;
    [Wired] internal HorizontalScrollSnap scrollSnap = null!;
    [Wired] internal BasePaginatorWidget paginator = null!;
    [Wired] internal UiRect m_content = null!;
    [Wired] internal Glyphora m_mistakesText = null!;

    [Inject] GameController GameController { get; set; } = null!;
    [Inject] FieldCounterRemoteConfig Mistakes { get; set; } = null!;

    bool IsLastCard => scrollSnap.CurrentPage == scrollSnap.m_pagesCount - 1;

    public override void ShowPanel(bool showInstant)
    {
        TutorialCardsPanelTemplate.PutInFront(this, BoardRule.Of(GameController.FieldController));
        // A level may have a number of its own, and help adds to it.
        m_mistakesText.SetText(Terms.Translate("cards.mistakes", Scene.FindFirst<FieldCounterController>() is { MaxCount: > 0 and var count } ? count : Mistakes.CountMistakes));
        base.ShowPanel(showInstant);
        foreach (var button in allButtons) button.ShowWidget();
        closeButton.AddListener(ClosePanel);
        continueButton.AddListener(ProcessApply);
        scrollSnap.PageChanged += OnPageChanged;
        paginator.OnPageClickedEvent += scrollSnap.ChangePage;
        OnPageChanged(scrollSnap.CurrentPage);
    }

    public override void HidePanel(bool hideInstant)
    {
        paginator.OnPageClickedEvent -= scrollSnap.ChangePage;
        scrollSnap.PageChanged -= OnPageChanged;
        closeButton.RemoveListener(ClosePanel);
        continueButton.RemoveListener(ProcessApply);
        foreach (var button in allButtons) button.HideWidget();
        base.HidePanel(hideInstant);
    }

    /// <summary>The buttons lie one below the other, which leaves the arrows to both sides for the cards.</summary>
    protected override void OnUpdate()
    {
        var input = InputState.Current;
        if (input.WentDown(Key.RightArrow)) scrollSnap.ChangePage(scrollSnap.CurrentPage + 1);
        else if (input.WentDown(Key.LeftArrow)) scrollSnap.ChangePage(scrollSnap.CurrentPage - 1);
    }

    void OnPageChanged(int page)
    {
        paginator.SelectPage(page);
        continueButton.SetText(Terms.Translate(IsLastCard ? "cards.play" : "win.next"));
    }

    void ProcessApply()
    {
        if (IsLastCard) ClosePanel();
        else scrollSnap.ChangePage(scrollSnap.CurrentPage + 1);
    }

    void ClosePanel()
    {
        continueButton.Interactable = closeButton.Interactable = false;
        scrollSnap.PageChanged -= OnPageChanged;
        InvokeHidePanel();
    }
}
