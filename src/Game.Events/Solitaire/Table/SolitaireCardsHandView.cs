using R3;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The place of one pile of the hand.</summary>
public sealed class SolitaireSlotView : UiComponent
{
    [Wired] internal UIButtonWidget m_buttonWidget = null!;

    /// <summary>Each lies a little off the one below, so that the player sees that there is more.</summary>
    [Wired] internal List<Node> m_contentRoots = null!;

    /// <summary>The cards of a pile that is higher than foreseen share the uppermost.</summary>
    public Node GetContentRoot(int layerIndex) => m_contentRoots[Math.Min(layerIndex, m_contentRoots.Count - 1)];

    public void SetInteractable(bool isInteractable) => m_buttonWidget.Interactable = isInteractable;
}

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
