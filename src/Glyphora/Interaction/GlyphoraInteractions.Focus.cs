using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Input;

namespace Halvane;

public enum RangeNavigationDirection : byte { Previous, Next, Left, Right, Up, Down, Home, End }

/// <summary>Asks whatever scrolls a text to show a range, whose box is given in the text's own space.</summary>
public readonly record struct RangeScrollRequest(GlyphoraBase Text, InteractiveRange Range, Rect Bounds);

// Which range has the keys.
partial class GlyphoraInteractions
{
    /// <summary>A range that lies to the side counts as so much farther than one straight ahead.</summary>
    const float SidewaysCost = 2;

    /// <summary>One fragment of each range that can have the focus, in the order of the text.</summary>
    readonly List<InteractionFragment> focusTargets = [];
    readonly HashSet<RangeIdentity> focusableEntities = [];
    InteractionFragment? focused;

    /// <summary>A pointer gave the focus: nobody works with the keys, who would have to see where they are.</summary>
    bool isFocusPressed;

    /// <summary>For whoever scrolls the text by other means than a <see cref="GlyphoraDocumentView"/> or a scroll view, which show a range without it.</summary>
    public event Action<RangeScrollRequest>? ScrollIntoViewRequested;

    /// <summary>Not valid while no range has the focus.</summary>
    public RangeIdentity FocusedEntity => focused?.Identity ?? default;
    public int EntityCount => focusTargets.Count;

    public InteractiveRange GetEntity(int index) => focusTargets[index].Target.Range;

    public bool TryGetBounds(RangeIdentity identity, out Rect bounds)
    {
        var isKnown = Checked(identity) >= 0;
        bounds = isKnown ? ResolveAnchor(identity) : default;
        return isKnown;
    }

    /// <summary>Whether <see cref="ScrollIntoViewRequested"/> has told somebody of it. Otherwise the text has shown the range itself, if it knows it.</summary>
    public bool ScrollIntoView(RangeIdentity identity) => Checked(identity) is >= 0 and var index && RequestScroll(focusTargets[index]);

    public bool Focus(RangeIdentity identity) => FocusAt(Checked(identity), selectsHost: true);
    public bool FocusFirst() => FocusAt(0, selectsHost: true);

    public bool MoveFocus(RangeNavigationDirection direction, RangeNavigationOrder order = RangeNavigationOrder.Logical, RangeChannel? channel = null, bool wrap = false) =>
        MoveFocus(direction, order, channel, restrictToChannel: channel is not null, wrap);

    public bool MoveFocus(RangeNavigationDirection direction, RangeNavigationOrder order, RangeChannel? channel, bool restrictToChannel, bool wrap)
    {
        var eligible = Enumerable.Range(0, focusTargets.Count).Where(i => !restrictToChannel || focusTargets[i].Target.Range.Channel == channel).ToList();
        if (eligible.Count == 0) return false;
        var isBackward = direction is RangeNavigationDirection.Previous or RangeNavigationDirection.Left or RangeNavigationDirection.Up;
        var (current, otherEnd) = (eligible.IndexOf(IndexOf(FocusedEntity)), isBackward ? eligible[^1] : eligible[0]);
        var isVisual = order == RangeNavigationOrder.Visual && direction is >= RangeNavigationDirection.Left and <= RangeNavigationDirection.Down;
        var next = direction == RangeNavigationDirection.Home || isVisual && focused is null ? eligible[0]
            : direction == RangeNavigationDirection.End ? eligible[^1]
            : isVisual ? FindVisualTarget(direction, eligible)
            : current < 0 ? otherEnd
            : current + (isBackward ? -1 : 1) is var step && (uint)step < eligible.Count ? eligible[step] : -1;
        return FocusAt(next < 0 && wrap ? otherEnd : next, selectsHost: false);
    }

    public void Blur()
    {
        if (focused is not { } old) return;
        focused = null;
        Announce(old, RangeInteractionKind.Blurred);
    }

    public bool ActivateFocused() => DispatchFocused(RangeInteractionKind.Activated);
    public bool ContextForFocused() => DispatchFocused(RangeInteractionKind.ContextRequested);

    // For the control that has the keys for the text. What returns false is left to other controls.
    public void OnHostSelected()
    {
        if (focused is null) FocusInView(isBackward: false, goesOn: true);
    }

    public void OnHostDeselected() => Blur();
    public bool OnHostSubmit() => ActivateFocused();
    public bool OnHostMove(bool previous) => !IsFocusInView
        ? FocusInView(isBackward: previous, goesOn: true)
        : MoveFocus(previous ? RangeNavigationDirection.Previous : RangeNavigationDirection.Next);

    public bool OnHostMove(MoveDirection direction)
    {
        if (!IsFocusInView || focused?.Target is not { Owner: var modifier, Range.Channel: var channel })
            return FocusInView(isBackward: direction is MoveDirection.Left or MoveDirection.Up, goesOn: false);
        return MoveFocus(direction switch
        {
            MoveDirection.Left => RangeNavigationDirection.Left,
            MoveDirection.Right => RangeNavigationDirection.Right,
            MoveDirection.Up => RangeNavigationDirection.Up,
            MoveDirection.Down => RangeNavigationDirection.Down,
            _ => RangeNavigationDirection.Next,
        }, modifier.NavigationOrder, channel, modifier.NavigationGroup == RangeNavigationGroup.Channel, modifier.WrapNavigation);
    }

    bool IsFocusInView => IndexOf(FocusedEntity) >= 0 && SideOf(FocusedEntity) == 0;

    /// <summary>
    /// Who has scrolled on, or was led on by a link, begins there, at the first range in view or the last one. With <paramref name="goesOn"/> it may also lie beyond.
    /// </summary>
    bool FocusInView(bool isBackward, bool goesOn)
    {
        return FocusAt(isBackward ? focusTargets.FindLastIndex(IsReached) : focusTargets.FindIndex(IsReached), selectsHost: false);

        bool IsReached(InteractionFragment target) => SideOf(target.Identity) is var side && (side == 0 || goesOn && side > 0 == isBackward);
    }

    /// <summary>Positive for a range above the view, negative for one below it, and 0 for one that is seen.</summary>
    int SideOf(RangeIdentity identity)
    {
        var (bounds, view) = (ResolveAnchor(identity), owner.ViewportRect);
        return bounds.YMin >= view.YMax ? 1 : bounds.YMax <= view.YMin ? -1 : 0;
    }

    int FindVisualTarget(RangeNavigationDirection direction, List<int> eligible)
    {
        var ahead = direction switch
        {
            RangeNavigationDirection.Left => -Vector2.UnitX,
            RangeNavigationDirection.Right => Vector2.UnitX,
            RangeNavigationDirection.Up => Vector2.UnitY,
            _ => -Vector2.UnitY,
        };
        var (from, best, least) = (ResolveAnchor(FocusedEntity).Center, -1, float.PositiveInfinity);
        foreach (var index in eligible)
        {
            var way = ResolveAnchor(focusTargets[index].Identity).Center - from;
            var along = Vector2.Dot(ahead, way);
            var cost = along + SidewaysCost * Math.Abs(Vector2.Cross(ahead, way));
            if (along > 0 && cost < least) (best, least) = (index, cost);
        }
        return best;
    }

    int Checked(RangeIdentity identity) => identity.IsValid ? IndexOf(identity) : throw new ArgumentException("Range identity is invalid.", nameof(identity));

    int IndexOf(RangeIdentity identity)
    {
        for (var i = 0; i < focusTargets.Count; i++)
            if (focusTargets[i].Identity == identity) return i;
        return -1;
    }

    bool FocusAt(int index, bool selectsHost)
    {
        if ((uint)index >= focusTargets.Count) return false;
        var target = focusTargets[index];
        isFocusPressed = false;
        SetFocusedTarget(target);
        if (selectsHost) SelectHost();
        RequestScroll(target);
        return true;
    }

    /// <summary>A range has the focus as a whole, so the same piece hears of its coming and its going.</summary>
    void SetFocusedTarget(in InteractionFragment target)
    {
        var first = IndexOf(target.Identity) is >= 0 and var index ? focusTargets[index] : target;
        var isNew = FocusedEntity != target.Identity;
        if (isNew) Blur();
        // A listener may have moved it on.
        if (isNew && focused is not null) return;
        focused = first;
        if (isNew) Announce(first, RangeInteractionKind.Focused);
    }

    void Announce(in InteractionFragment fragment, RangeInteractionKind kind)
    {
        if (GlyphoraSemantics.TryGet(owner, out var semantics)) semantics.SetFocused(FocusedEntity);
        DispatchStateChange(fragment, null, RangeInteractionSignal.Focused, kind == RangeInteractionKind.Focused, ResolvePointerState(fragment.Key));
        Dispatch(kind, fragment, null);
    }

    bool DispatchFocused(RangeInteractionKind kind)
    {
        if (focused is not { } fragment) return false;
        Dispatch(kind, fragment, null);
        return true;
    }

    void SelectHost()
    {
        if (EventSystem.Current is { } events && events.SelectedNode != owner.Node) events.Select(owner.Node);
    }

    bool RequestScroll(in InteractionFragment target)
    {
        var (bounds, listeners) = (ResolveAnchor(target.Identity), ScrollIntoViewRequested);
        if (listeners is null) owner.Viewport.RevealPart(bounds, margin: 0);
        else listeners(new(owner, target.Target.Range, bounds));
        return listeners is not null;
    }

    void BuildFocusTargets()
    {
        focusTargets.Clear();
        foreach (var fragment in fragments)
            if (fragment.Target.Range.Settings.Focusable) focusTargets.Add(fragment);
        focusTargets.Sort(static (a, b) => OrderOf(a).CompareTo(OrderOf(b)));
        focusableEntities.Clear();
        var kept = 0;
        for (var i = 0; i < focusTargets.Count; i++)
            if (focusableEntities.Add(focusTargets[i].Identity)) focusTargets[kept++] = focusTargets[i];
        focusTargets.RemoveRange(kept, focusTargets.Count - kept);

        static (int, int, (int, int, int, int), float) OrderOf(in InteractionFragment one) => (one.Target.Range.Start, one.Target.Range.End, one.Target.Rank, one.Bounds.Y);
    }

    /// <summary>The focus of a range that is gone passes to the next one, or to the last, for whoever uses the keys. One that was scrolled away keeps it.</summary>
    void ReconcileFocus()
    {
        if (focused is not { } old) return;
        var index = IndexOf(old.Identity);
        if (index < 0 && owner.AttributeParser?.IsOutOfView(old.Identity) == true) return;
        if (index < 0 && !isFocusPressed)
            for (index = 0; index < focusTargets.Count - 1 && focusTargets[index].Target.Range.Start < old.Target.Range.Start;) index++;
        if ((uint)index < focusTargets.Count) SetFocusedTarget(focusTargets[index]);
        else Blur();
    }
}
