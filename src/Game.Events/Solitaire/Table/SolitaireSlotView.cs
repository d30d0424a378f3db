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
