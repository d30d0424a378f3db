using R3;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The slots of the hand. It tells by their numbers what the player does to them.</summary>
public sealed class SolitaireCardsHandView : UiComponent
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal List<SolitaireSlotView> m_slots = null!;
    [Wired] internal Node m_bufferRoot = null!;

    public ReactiveCommand<int> EventSlotClicked { get; } = new();
    public ReactiveCommand<int> EventSlotSelected { get; } = new();
    public ReactiveCommand<int> EventSlotUnselected { get; } = new();

    public IReadOnlyList<SolitaireSlotView> Slots => m_slots;

    /// <summary>Holds the cards that leave the hand, over all else on the table.</summary>
    public Node BufferRoot => m_bufferRoot;

    public void SetInteractable(bool isInteractable) => m_canvasGroup.IsInteractable = m_canvasGroup.BlocksRaycasts = isInteractable;

    protected override void OnAwake()
    {
        foreach (var (i, slot) in m_slots.Index())
        {
            slot.m_buttonWidget.AddListener(() => EventSlotClicked.Execute(i));
            slot.m_buttonWidget.PointerDown += () => EventSlotSelected.Execute(i);
            slot.m_buttonWidget.PointerUp += () => EventSlotUnselected.Execute(i);
        }
    }
}
