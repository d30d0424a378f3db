/*
 * Keeps one element of a scrolled list visible by shifting it to the edge of the viewport when its
 * own place is scrolled out. EnableClamping puts a ghost beside it; from then on the ghost's place
 * says where the element belongs, and each scroll compares that with the viewport. A clamped or
 * pinned element becomes the last sibling, to be drawn over the others, and gets its index back on
 * release. Pinning suspends clamping until UnpinElement, and DisableClamping ends both.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>
/// Keeps one row of a long list in view: scrolled out, it stays at the edge of the list, over the others. A placeholder holds its own place.
/// </summary>
public sealed class ElementViewportClamp : UiComponent
{
    [Wired] internal ScrollRect m_scrollArea = null!;

    UiRect? m_targetElement, m_ghostElement;
    int m_originalSiblingIndex;
    float? m_pinnedY;

    public UiRect? GhostElement => m_ghostElement;
    public bool IsCurrentlyClamped { get; private set; }
    public bool IsPinned => m_pinnedY is not null;

    public void EnableClamping(UiRect element)
    {
        // Puts the former element back while its index and the ghost's place are still known.
        DisableClamping();
        m_targetElement = element;
        CreateGhostElement(element);
        // Read after the ghost is placed: moving the ghost from before the element to behind it
        // lowers the element's index.
        m_originalSiblingIndex = element.Node.SiblingIndex;
        m_scrollArea.ValueChanged += OnScrollValueChanged;
        UpdateElementPosition();
    }

    public void DisableClamping()
    {
        if (m_targetElement is null) return;
        m_scrollArea.ValueChanged -= OnScrollValueChanged;
        // Unpinning leaves the index of a clamped element alone, so Release has to follow.
        UnpinElement();
        Release();
        m_targetElement = null;
    }

    /// <summary>Holds the element where it is on the screen, while the list moves below it.</summary>
    public void PinElement()
    {
        if (IsPinned || m_targetElement is null) return;
        m_pinnedY = m_targetElement.Node.Position.Y;
        m_targetElement.Node.MoveLast();
    }

    public void UnpinElement()
    {
        if (!IsPinned) return;
        m_pinnedY = null;
        // Back to its own place in the list; if it is clamped, the next UpdateElementPosition
        // shifts it to the edge again.
        m_targetElement!.AnchoredPosition = m_ghostElement!.AnchoredPosition;
        if (!IsCurrentlyClamped) m_targetElement.Node.SiblingIndex = m_originalSiblingIndex;
    }

    /// <summary>The element has a new place in the list.</summary>
    public void UpdateGhostParameters(int siblingIndex, System.Numerics.Vector2 anchoredPosition)
    {
        if (m_ghostElement is null) return;
        m_originalSiblingIndex = siblingIndex;
        m_ghostElement.AnchoredPosition = anchoredPosition;
        m_ghostElement.Node.SiblingIndex = siblingIndex;
    }

    public void UpdateElementPosition()
    {
        if (m_targetElement is null || m_ghostElement is null || IsPinned) return;
        var content = m_scrollArea.Content!;
        var view = m_scrollArea.Viewport.GetBounds(content.Node);
        var own = m_ghostElement.GetBounds(content.Node);
        // For a view from -500 to 0, a ghost from -560 to -480 gives a shift of 60 up, one from
        // -40 to 40 gives 40 down, and one wholly inside gives 0.
        var shift = own.YMax > view.YMax ? view.YMax - own.YMax : Math.Max(view.YMin - own.YMin, 0);
        m_targetElement.AnchoredPosition = m_ghostElement.AnchoredPosition + new System.Numerics.Vector2(0, shift);
        // Sibling order changes only when the element starts or stops being clamped, not on each
        // scroll.
        if (shift != 0 == IsCurrentlyClamped) return;
        if (shift == 0)
        {
            Release();
            return;
        }
        IsCurrentlyClamped = true;
        m_targetElement.Node.MoveLast();
    }

    protected override void OnDestroyed() => DisableClamping();

    void OnScrollValueChanged(System.Numerics.Vector2 position)
    {
        // Scrolling carries the element along with the content, so the pinned height is written
        // back each time.
        if (m_pinnedY is { } y) m_targetElement!.Node.Position = m_targetElement.Node.Position with { Y = y };
        else UpdateElementPosition();
    }

    void Release()
    {
        if (!IsCurrentlyClamped) return;
        IsCurrentlyClamped = false;
        // The element may be destroyed before the clamping ends; then only the flag is reset.
        if (!Exists(m_targetElement!.Node)) return;
        m_targetElement.Node.SiblingIndex = m_originalSiblingIndex;
        m_targetElement.AnchoredPosition = m_ghostElement!.AnchoredPosition;
    }

    void CreateGhostElement(UiRect element)
    {
        // Made once and reused, so later elements must have the same parent for the sibling
        // indices to fit.
        if (m_ghostElement is null)
        {
            m_ghostElement = new UiRect();
            element.Node.Parent!.Add(new Node($"{element.Node.Name}_Ghost", rect: m_ghostElement));
        }
        (m_ghostElement.AnchorMin, m_ghostElement.AnchorMax, m_ghostElement.Pivot) = (element.AnchorMin, element.AnchorMax, element.Pivot);
        (m_ghostElement.SizeDelta, m_ghostElement.AnchoredPosition) = (element.SizeDelta, element.AnchoredPosition);
        // It may have stood before the element, whose index then changes.
        m_ghostElement.Node.MoveLast();
        m_ghostElement.Node.SiblingIndex = element.Node.SiblingIndex + 1;
    }
}
