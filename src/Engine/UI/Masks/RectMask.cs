using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>Shows of the graphics below only what lies in its rectangle, with soft edges if wanted.</summary>
public sealed class RectMask : UiComponent, IClipper, IRaycastFilter
{
    readonly List<Graphic> m_targets = [];
    readonly List<RectMask> m_masks = [];
    Rect m_clip;
    bool m_isValid, m_isDue;
    Edges m_padding;
    Vector2Int m_softness;

    /// <summary>Moves the edges inwards.</summary>
    public Edges Padding
    {
        get => m_padding;
        set
        {
            m_padding = value;
            m_isDue = true;
        }
    }

    /// <summary>How far the picture fades towards the edges.</summary>
    public Vector2Int Softness
    {
        get => m_softness;
        set
        {
            m_softness = new(Math.Max(0, value.X), Math.Max(0, value.Y));
            m_isDue = true;
        }
    }

    /// <summary>The rectangle of this mask alone, in the space of the root canvas.</summary>
    public Rect CanvasRect => Clipping.ToRootCanvas(Node, m_padding.Shrink(Rect.Rect));

    internal bool HasMovedTargets { get; set; }

    /// <summary>The nearest mask above a graphic. A canvas that sorts for itself lets none through.</summary>
    internal static RectMask? Above(Node node)
    {
        for (Node? at = node; at?.Rect is { } rect; at = at.Parent)
        {
            if (at != node && rect.Mask is { } mask) return mask;
            if (rect.Canvas is { IsDrawing: true }) return null;
        }
        return null;
    }

    public void UpdateClipping()
    {
        var clip = Clipping.Combine(m_masks, out var isValid);
        var isChanged = m_isDue || clip != m_clip || isValid != m_isValid;
        if (!isChanged && !HasMovedTargets) return;
        (m_clip, m_isValid, m_isDue, HasMovedTargets) = (clip, isValid, false, false);
        for (var i = 0; i < m_targets.Count; i++)
        {
            // What is hidden as a whole comes back with the rectangle that cuts it then: without any, it would take itself for one that nothing cuts.
            if (isChanged && isValid) Clip(m_targets[i]);
            m_targets[i].Cull(clip, isValid);
        }
    }

    public bool IsHit(Vector2 screen) => Rect.Contains(screen, m_padding);

    internal void Add(Graphic graphic)
    {
        m_targets.Add(graphic);
        m_isDue = true;
    }

    internal void Remove(Graphic graphic)
    {
        m_targets.Remove(graphic);
        graphic.SetClipRect(default, false);
    }

    protected override void OnEnabled()
    {
        Rect.Mask = this;
        FindMasks();
        CanvasUpdates.AddClipper(this);
        Clipping.RefreshBelow(Node);
    }

    protected override void OnDisabled()
    {
        Rect.Mask = null;
        CanvasUpdates.RemoveClipper(this);
        Clipping.RefreshBelow(Node);
    }

    protected override void OnCanvasHierarchyChanged() => FindMasks();

    /// <summary>Masks cut each other: this one and all above count.</summary>
    internal void FindMasks()
    {
        m_masks.Clear();
        for (var mask = this; mask is not null; mask = Above(mask.Node)) m_masks.Add(mask);
        m_isDue = true;
    }

    void Clip(Graphic graphic)
    {
        graphic.SetClipRect(m_clip, true);
        graphic.SetClipSoftness(new Vector2(m_softness.X, m_softness.Y));
    }
}
