/*
 * Takes one mouse or finger through a frame and hands its input to the hovers, the presses of
 * three buttons and the scroll handlers. Begin comes first, then ReadMouse or ReadTouch, and after
 * that Process. Process collects the hits with their profiles once and filters them into a route
 * for each channel in turn: hover, buttons, scroll. The route list and the probe event are shared
 * and refilled, so what BuildRoute or Probe returns holds only until its next call.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>The mouse or one finger of a <see cref="HalvaneInputModule"/>. It is cast once in a frame; each channel's route follows from those hits.</summary>
sealed class RoutedPointer
{
    public const int NoFinger = -1;

    readonly record struct Hit(RaycastResult Raycast, PointerRoutingProfile Profile);

    readonly HalvaneInputModule module;
    readonly EventSystem events;
    readonly HalvanePointerEventData probe;
    readonly List<RaycastResult> raycasts = [], route = [];
    readonly List<Hit> hits = [];
    readonly PointerHovers hovers;
    readonly PointerPresses[] buttons;
    int id;
    PointerContact contact;
    Vector2 position, previousPosition, scroll;
    bool isCanceled;

    public RoutedPointer(HalvaneInputModule module, EventSystem events)
    {
        (this.module, this.events, probe, hovers) = (module, events, new(events), new(this, module, events));
        // Primary must stay first, because ReadTouch and IsGone use buttons[0] for a finger.
        buttons = [new(this, module, events, PointerButton.Primary), new(this, module, events, PointerButton.Secondary), new(this, module, events, PointerButton.Middle)];
    }

    public int Finger { get; private set; }

    /// <summary>Over something that takes or blocks the hover.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Lifted or lost: only its hovers are still to be ended.</summary>
    public bool IsGone { get; set; }

    PointerKind Kind => Finger != NoFinger ? PointerKind.Touch : contact.IsPen ? PointerKind.Pen : PointerKind.Mouse;

    /// <summary>
    /// The first delta is measured from this position. A finger keeps the zero scroll set here, as
    /// ReadTouch doesn't set it.
    /// </summary>
    public void Begin(int physicalId, int finger, Vector2 at) =>
        (id, Finger, previousPosition, scroll, isCanceled, IsGone) = (physicalId, finger, at, default, false, false);

    public void ReadMouse(InputState input)
    {
        (position, scroll, contact) = (input.MousePosition, input.ScrollDelta, input.MouseContact);
        foreach (var button in buttons) button.Read(input.IsDown(button.Button), input.WentDown(button.Button), input.WentUp(button.Button));
    }

    /// <summary>A finger that was down before the module knew of it presses nothing.</summary>
    public void ReadTouch(Touch touch)
    {
        (position, contact, isCanceled) = (touch.Position, touch.Contact, touch.Phase is TouchPhase.Canceled);
        buttons[0].Read(touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled), touch.Phase is TouchPhase.Began, touch.Phase is TouchPhase.Ended);
    }

    public void Process()
    {
        if (isCanceled) CancelPresses();
        else Dispatch();
        // Done after the dispatch, since Populate takes the delta from it: on a move from 100 to
        // 130 the handlers see 30.
        previousPosition = position;
        // A finger is gone after its end and after a cancel, as both leave the button not held.
        IsGone = Finger != NoFinger && !buttons[0].IsHeld;
    }

    /// <summary>Ends all that it is doing, without a click or a drop.</summary>
    public void Cancel()
    {
        IsOver = false;
        CancelPresses();
        hovers.Cancel();
        hits.Clear();
        route.Clear();
        raycasts.Clear();
        probe.CurrentRaycast = default;
    }

    /// <summary>Brings an event up to this frame.</summary>
    public HalvanePointerEventData Populate(HalvanePointerEventData data, PointerButton button, in RaycastResult hit)
    {
        // A mouse button's PointerId is the complement of its number, so 0 becomes -1 and 1
        // becomes -2, which keeps it clear of finger ids from 0 up. PhysicalPointerId is the same
        // for all buttons.
        data.Reset();
        (data.Canceled, data.Kind, data.PhysicalPointerId, data.Button) = (false, Kind, id, button);
        (data.PointerId, data.Frame) = (Finger == NoFinger ? ~(int)button : Finger, GameHost.Current.Time.Frame);
        (data.Position, data.Delta, data.ScrollDelta) = (position, position - previousPosition, scroll);
        (data.IsPen, data.Pressure, data.Radius, data.Twist) = (contact.IsPen, contact.Pressure, contact.Radius, contact.Twist * MathF.Tau);
        // Maps a tilt from -1 to 1 onto 0 to pi, so 0 gives pi / 2. Without a pen both angles are
        // 0.
        var angles = contact.IsPen ? (contact.Tilt + Vector2.One) * (MathF.PI / 2) : default;
        (data.AzimuthAngle, data.AltitudeAngle) = (angles.X, angles.Y);
        (data.CurrentRaycast, data.EnteredNode, data.DisplayIndex) = (hit, hit.Node, hit.DisplayIndex);
        return data;
    }

    public HalvanePointerEventData Probe(in RaycastResult hit = default) => Populate(probe, PointerButton.Primary, hit);

    void Dispatch()
    {
        CollectHits();
        if (module.CancelRequested) return;
        IsOver = hits.Exists(static hit => hit.Profile[PointerRoutingChannel.Hover] is not PointerRoutingMode.Pass);
        hovers.Process(BuildRoute(PointerRoutingChannel.Hover));
        // This must be the same test as in CollectHits, which may stop before it has all the hits
        // of a channel that it didn't count as in use.
        foreach (var button in buttons)
            if (button.IsInvolved && !module.CancelRequested) button.Process(BuildRoute(button.Channel));
        if (scroll == default) return;
        foreach (var hit in BuildRoute(PointerRoutingChannel.Scroll))
            if (!module.CancelRequested) module.ExecuteHierarchy(hit.Node, Probe(hit), EventKind.Scroll);
    }

    /// <summary>Nobody is asked for a profile who lies beneath the end of every channel in use.</summary>
    void CollectHits()
    {
        events.RaycastAll(Probe(), raycasts);
        hits.Clear();
        // One bit for each channel whose end is still to be found. Hover, a held primary button
        // and scrolling give 1 + 2 + 16 = 19; a hit that blocks hover and primary leaves 16, and
        // at 0 the search ends.
        var open = Bit(PointerRoutingChannel.Hover) | (scroll == default ? 0 : Bit(PointerRoutingChannel.Scroll));
        foreach (var button in buttons) open |= button.IsInvolved ? Bit(button.Channel) : 0;

        foreach (var raycast in raycasts)
        {
            if (open == 0 || module.CancelRequested) return;
            // A hit passed over here closes no channel, so it hides nothing beneath it.
            if (!EngineObject.Exists(raycast.Node) || !module.IsUnderPlayerRoot(raycast.Node)) continue;
            // No target, or one that names no profile, means the default profile.
            var profile = (FindRoutingTarget(raycast.Node)?.GetPointerRoutingProfile(Probe(raycast)) ?? default).Resolve();
            hits.Add(new(raycast, profile));
            for (var channel = PointerRoutingChannel.Hover; channel <= PointerRoutingChannel.Scroll; channel++)
                if ((profile[channel] & PointerRoutingMode.Block) != 0) open &= ~Bit(channel);
        }

        static int Bit(PointerRoutingChannel channel) => 1 << (int)channel;
    }

    /// <summary>The nearest node that has one decides, and there the last component, unless one is a <see cref="PointerRouting"/>.</summary>
    IPointerRoutingTarget? FindRoutingTarget(Node hit)
    {
        IPointerRoutingTarget? found = null;
        for (var node = hit; found is null && node is not null && module.IsUnderPlayerRoot(node); node = node.Parent)
            for (var i = 0; i < node.Components.Count && found is not PointerRouting; i++)
                if (node.Components[i] is IPointerRoutingTarget target and Component { IsActiveAndEnabled: true }) found = target;
        return found;
    }

    List<RaycastResult> BuildRoute(PointerRoutingChannel channel)
    {
        module.ResetDispatch();
        route.Clear();
        foreach (var (raycast, profile) in hits)
        {
            // Receive is tested before Block, so a hit with both is the last on the route, while
            // one that only blocks ends the route without being on it.
            if ((profile[channel] & PointerRoutingMode.Receive) != 0) route.Add(raycast);
            if ((profile[channel] & PointerRoutingMode.Block) != 0) break;
        }
        return route;
    }

    void CancelPresses()
    {
        foreach (var button in buttons) button.Cancel();
    }
}
