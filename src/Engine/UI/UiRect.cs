using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>
/// Where a node of a canvas sits: its edges hang on anchors, given as shares of the parent's rectangle, and its pivot is its own origin.
/// </summary>
public sealed class UiRect
{
    Node? m_node;
    Vector2 m_anchorMin = new(0.5f), m_anchorMax = new(0.5f), m_pivot = new(0.5f), m_anchoredPosition, m_sizeDelta = new(100);

    public Node Node => m_node ?? throw new InvalidOperationException("The rectangle belongs to no node yet.");

    public Vector2 AnchorMin { get => m_anchorMin; set => Set(ref m_anchorMin, value); }
    public Vector2 AnchorMax { get => m_anchorMax; set => Set(ref m_anchorMax, value); }
    public Vector2 Pivot { get => m_pivot; set => Set(ref m_pivot, value); }

    /// <summary>From the anchors' own pivot point to this rectangle's pivot.</summary>
    public Vector2 AnchoredPosition { get => m_anchoredPosition; set => Set(ref m_anchoredPosition, value); }

    /// <summary>The size beyond that of the anchors' rectangle: the size itself where the anchors lie together.</summary>
    public Vector2 SizeDelta { get => m_sizeDelta; set => Set(ref m_sizeDelta, value); }

    public Vector2 Size => m_sizeDelta + (m_anchorMax - m_anchorMin) * ParentSize;

    /// <summary>The rectangle in the node's own space, whose origin is the pivot.</summary>
    public Rect Rect => new(-m_pivot * Size, Size);

    /// <summary>The distance of the lower left corner from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => m_anchoredPosition - m_sizeDelta * m_pivot;
        set
        {
            var change = value - OffsetMin;
            m_sizeDelta -= change;
            Set(ref m_anchoredPosition, m_anchoredPosition + change * (Vector2.One - m_pivot), sizeChanged: true);
        }
    }

    /// <summary>The distance of the upper right corner from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => m_anchoredPosition + m_sizeDelta * (Vector2.One - m_pivot);
        set
        {
            var change = value - OffsetMax;
            m_sizeDelta += change;
            Set(ref m_anchoredPosition, m_anchoredPosition + change * m_pivot, sizeChanged: true);
        }
    }

    /// <summary>The pivot's place relative to the parent's pivot.</summary>
    internal Vector2 LocalPosition
    {
        get => m_anchoredPosition + AnchorReference;
        set => Set(ref m_anchoredPosition, value - AnchorReference);
    }

    Vector2 ParentSize => m_node?.Parent?.Rect?.Size ?? default;

    Vector2 AnchorReference
    {
        get
        {
            if (m_node?.Parent?.Rect is not { } parent) return default;
            var anchor = m_anchorMin + (m_anchorMax - m_anchorMin) * m_pivot;
            return (anchor - parent.Pivot) * parent.Size;
        }
    }

    internal void AttachTo(Node node)
    {
        if (m_node is not null) throw new InvalidOperationException($"The rectangle already belongs to \"{m_node.Name}\".");
        m_node = node;
    }

    void Set(ref Vector2 field, Vector2 value, bool sizeChanged = false)
    {
        if (field == value && !sizeChanged) return;
        field = value;
        m_node?.MarkPlacementChanged();
    }
}
