/*
 * Applies alpha and two permissions to a subtree, in two ways. Alpha is pushed down to the
 * renderers when it changes, while the permissions are looked up from a node upward when somebody
 * asks, and changing them only sends a notification. Both ways find groups through Rect.Group,
 * which is set just while the group is enabled, so a disabled one has no effect.
 */
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>Fades, disables or lets pointers through everything from its node down.</summary>
public sealed class CanvasGroup : UiComponent
{
    float m_alpha = 1;
    bool m_isInteractable = true, m_blocksRaycasts = true, m_ignoresParentGroups;

    public float Alpha
    {
        get => m_alpha;
        set
        {
            // Clamped before the comparison, so that setting 1.5 on a group at 1 spreads nothing.
            value = Math.Clamp(value, 0, 1);
            if (m_alpha == value) return;
            m_alpha = value;
            SpreadAlpha();
        }
    }

    /// <summary>False disables the controls below.</summary>
    public bool IsInteractable { get => m_isInteractable; set => Change(ref m_isInteractable, value); }

    /// <summary>False lets pointers through to what lies behind.</summary>
    public bool BlocksRaycasts { get => m_blocksRaycasts; set => Change(ref m_blocksRaycasts, value); }

    public bool IgnoresParentGroups
    {
        get => m_ignoresParentGroups;
        set
        {
            Change(ref m_ignoresParentGroups, value);
            // The groups above enter or leave the product: 0.5 below a parent's 0.5 gives 0.25, or
            // 0.5 once the parent is ignored.
            SpreadAlpha();
        }
    }

    /// <summary>The alpha that all groups from this node upward leave.</summary>
    public static float AlphaAbove(Node? node)
    {
        var alpha = 1f;
        for (; node is not null; node = node.Parent)
        {
            if (node.Rect?.Group is not { } group) continue;
            alpha *= group.m_alpha;
            // The ignoring group itself still counts; only those above it don't.
            if (group.m_ignoresParentGroups) break;
        }
        return alpha;
    }

    /// <summary>Whether all groups from this node upward let controls work.</summary>
    public static bool AllowsInteraction(Node? node) => All(node, static group => group.m_isInteractable);

    /// <summary>Whether all groups from this node upward let a graphic be hit.</summary>
    public static bool AllowsRaycasts(Node? node) => All(node, static group => group.m_blocksRaycasts);

    protected override void OnEnabled() => Spread(this);
    protected override void OnDisabled() => Spread(null);

    static bool All(Node? node, Func<CanvasGroup, bool> test)
    {
        for (; node is not null; node = node.Parent)
        {
            if (node.Rect?.Group is not { } group) continue;
            if (!test(group)) return false;
            if (group.m_ignoresParentGroups) break;
        }
        // Also the answer where no group was found.
        return true;
    }

    void Spread(CanvasGroup? group)
    {
        // Set first, because the spreading reads it from the Rect.
        Rect.Group = group;
        SpreadAlpha();
        Rect.NotifyCanvasGroupChanged();
    }

    void SpreadAlpha()
    {
        // Starts with the alpha from the parent upward, because the overload multiplies in this
        // node's own group.
        if (IsAttached) SpreadAlpha(Node, AlphaAbove(Node.Parent));
    }

    internal static void SpreadAlpha(Node node, float alpha)
    {
        // A node without a Rect ends the branch: its children aren't reached.
        if (node.Rect is not { } rect) return;
        if (rect.Group is { } group) alpha = (group.m_ignoresParentGroups ? 1 : alpha) * group.m_alpha;
        rect.Renderer?.SetInheritedAlpha(alpha);
        var children = node.Children;
        for (var i = 0; i < children.Count; i++) SpreadAlpha(children[i], alpha);
    }

    void Change(ref bool field, bool value)
    {
        if (field == value) return;
        field = value;
        if (IsActiveAndEnabled) Rect.NotifyCanvasGroupChanged();
    }
}
