using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Has the player choose a card of the hand, and sends it to a cell where it belongs.</summary>
public abstract class BaseSolitaireSolveLetterFromHandHintController : BaseSolitaireHintController<SolitaireSelectCardFromHandHintView>
{
    /// <summary>What stays lit while the hint waits.</summary>
    [Wired] internal UiRect m_fadeFieldSource = null!;

    internal string m_fadePanelMessageKey = "Choose a card you want to reveal";

    [Inject] readonly UIManager m_uiManager = null!;
    [Inject] readonly IRaycastBlockerService m_raycastBlocker = null!;

    /// <summary>There while the hint waits.</summary>
    IDisposable? m_handCardClickedListener;

    public override string CounterId => "solitaire_solve_letter_from_hand";

    protected override SolitaireHintType HintType => SolitaireHintType.PickFromHand;

    public override void DeInitialize()
    {
        if (m_handCardClickedListener is not null && !IsDestroyed) HideHint();
        base.DeInitialize();
    }

    protected override bool IsHintAvailable() => !Hand.IsHandEmpty();

    protected override void UseHint()
    {
        if (m_handCardClickedListener is null) ShowHint();
        else HideHint();
    }

    void ShowHint()
    {
        m_handCardClickedListener = DeckController.HandController.View.EventSlotClicked.Subscribe(OnSlotClicked);
        SetWaiting(true);
        m_uiManager.ShowPanel<SolitaireSelectCardFromHandHintPanel>(new HintFadePanelData(
            [Lit(m_fadeFieldSource, null), Lit(View.Rect, Resources.Load<Sprite>("dot"))], m_fadeFieldSource, showMessage: true, m_fadePanelMessageKey));

        static HintFadePanelData.FadeData Lit(UiRect rect, Sprite? shape) => new("hint", new(BlockWithMask: false, shape, rect.Middle(), default, new(rect.Size, 0)));
    }

    void HideHint()
    {
        m_handCardClickedListener?.Dispose();
        m_handCardClickedListener = null;
        SetWaiting(false);
        m_uiManager.HidePanel<SolitaireSelectCardFromHandHintPanel>();
    }

    void SetWaiting(bool isWaiting)
    {
        View.SetActiveHintState(isWaiting);
        DeckController.HandController.IsInteractable = !isWaiting;
        foreach (var card in Hand.TopCards) card.View.PlayHandHintAnimation(isWaiting);
        SignalBus.TryFire(new HintStatusChangedSignal(isWaiting));
    }

    void OnSlotClicked(int slotIndex)
    {
        if (Hand.PeekCardFromHand(slotIndex) is not { } card || GetCellWithSymbol(card.Symbol) is not { } cell) return;
        HideHint();
        m_raycastBlocker.BlockDuring(ApplyHint(slotIndex, cell)).Forget();
    }

    /// <summary>One that is locked only when there is no other.</summary>
    CellController? GetCellWithSymbol(string symbol) => FieldController.GetCellControllers()
        .Where(cell => !cell.IsCompleted() && cell.Data.SymbolData.ResultValue == symbol).MinBy(cell => cell.HasLockerOnCell());

    /// <summary>It is paid when the card is there: the game may be closed while it flies.</summary>
    async Task ApplyHint(int slotIndex, CellController cell)
    {
        var hand = DeckController.HandController;
        if (!cell.IsCellVisibleOnField() && !await DeckController.WaitFor(done => FieldController.FocusOnCell(cell, done))) return;
        if (!await DeckController.WaitFor(done => hand.TryMoveCardToTarget(slotIndex, cell.SymbolTransform.Middle(), done))) return;
        Spend("hint_hand_letter");
        cell.SetResolveType(CellAnimationType.Hint, ignoreIndexAnimation: false, playVfx: true);
        FieldController.SelectCell(cell, withFireEvent: false, focusOnCell: true);
        FieldController.TryToSetValueToSelectedCell(cell.Data.SymbolData.ResultValue, LetterSource.Hint, selectNextCell: true);
        FireHintUsedEvent(cell);
    }
}

public sealed class SolitaireSolveLetterFromHandHintController : BaseSolitaireSolveLetterFromHandHintController;

/// <summary>Rewards pass it by: they are the event's.</summary>
public sealed class SolitaireEndlessSolveLetterFromHandHintController : BaseSolitaireSolveLetterFromHandHintController;

public sealed class SolitaireSelectCardFromHandHintPanel : HintFadePanel;

sealed class SolitaireSelectCardFromHandHintPanelTemplate : HintFadePanelTemplate<SolitaireSelectCardFromHandHintPanel>;
