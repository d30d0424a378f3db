/*
 * Sends the selected node its update, move, cancel and submit events, and copies the settings of a
 * standard module. Process calls RefreshInputSource first, then Navigate, after the pointers are
 * read and before they are served. Move and FollowTab both end in Step, which sends no move that
 * would lead out of PlayerRoot. The time and direction of the last move are kept from frame to
 * frame, and a cancel sets the direction back to zero.
 */
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

// The keys, and what is taken over from a standard module.
partial class HalvaneInputModule
{
    const float NavigationDeadZone = 0.5f;

    StandaloneInputModule? configurationSource;
    Node? activationSelection;
    EventData? selectionData;
    Vector2 previousNavigation;
    double nextNavigationTime;

    /// <summary>How long a direction is held before it repeats, and how long between the repeats, in seconds.</summary>
    public float RepeatDelay { get; set; } = 0.5f;
    public float RepeatInterval { get; set; } = 0.1f;

    /// <summary>From now on follows the settings of a standard module, and keeps the selection that this has.</summary>
    public void ConfigureFrom(InputModule source)
    {
        ArgumentNullException.ThrowIfNull(source);
        configurationSource = source as StandaloneInputModule
            ?? throw new ArgumentException($"Input module '{source.GetType().FullName}' requires a dedicated input adapter.", nameof(source));
        // Comes before the selection is read, since handlers that hear of the cancel may change
        // it.
        RequestCancel();
        activationSelection = EventSystem?.SelectedNode;
        RefreshInputSource();
    }

    public override void Activate()
    {
        if (EventSystem is not { } events) return;
        // The kept selection counts only while its node is alive and active, and only for one
        // activation.
        var selection = activationSelection is { IsDestroyed: false, ActiveInHierarchy: true } ? activationSelection : events.SelectedNode ?? events.FirstSelected;
        activationSelection = null;
        events.Select(selection);
    }

    /// <summary>
    /// Runs in each Process, so later changes to the standard module arrive here and overwrite
    /// values set directly. A rate of 10 actions per second gives an interval of 0.1 s; the floor
    /// of 0.01 keeps a rate of zero from dividing by zero.
    /// </summary>
    void RefreshInputSource()
    {
        if (configurationSource is not { } source) return;
        (Input, SendsHoverToParents) = (source.Input, source.SendsHoverToParents);
        (RepeatDelay, RepeatInterval) = (source.RepeatDelay, 1 / MathF.Max(source.InputActionsPerSecond, 0.01f));
    }

    void Navigate(EventSystem events)
    {
        if (events.SelectedNode is { } selected && !IsUnderPlayerRoot(selected)) return;
        var data = selectionData ??= new(events);
        data.Reset();
        EventSystem.Execute(events.SelectedNode, data, EventKind.UpdateSelected);
        // The order counts: a used update skips all the rest, and a used move skips Tab, cancel
        // and submit.
        if (data.IsUsed || !events.SendsNavigation || Move(events, Input.Navigation) || FollowTab(events)) return;
        if (Input.CancelWentDown) EventSystem.Execute(events.SelectedNode, data, EventKind.Cancel);
        if (Input.PressWentDown && !data.IsUsed) EventSystem.Execute(events.SelectedNode, data, EventKind.Submit);
    }

    /// <summary>Moves at once when a direction is new, and then again and again while it is held.</summary>
    /// <returns>Whether a handler has used the move up.</returns>
    bool Move(EventSystem events, Vector2 direction)
    {
        var previous = previousNavigation;
        previousNavigation = direction;
        // A turn of less than 90 degrees still counts as holding: from (1, 0) to (0, 1) the
        // product is 0 and the move goes out at once.
        if (direction == Vector2.Zero || Vector2.Dot(previous, direction) > 0 && Now < nextNavigationTime) return false;
        // Only a move from rest sets the long delay. With 0.5 and 0.1, a held direction moves at
        // about 0, 0.5 and 0.6 s.
        nextNavigationTime = Now + (previous == Vector2.Zero ? RepeatDelay : RepeatInterval);

        return Step(events, new(events) { Move = direction, Direction = AxisEventData.DirectionOf(direction, NavigationDeadZone) });
    }

    /// <summary>
    /// Returns false even after selecting a beginning, so a cancel or submit of the same frame
    /// still goes out.
    /// </summary>
    bool FollowTab(EventSystem events)
    {
        if (Input.TabDirection is MoveDirection.None) return false;
        var tab = new AxisEventData(events) { Direction = Input.TabDirection };
        if (FindBeginning(events, tab.Direction) is not { } first) return Step(events, tab);
        if (IsUnderPlayerRoot(first.Node)) events.Select(first.Node, tab);
        return false;
    }

    bool Step(EventSystem events, AxisEventData move)
    {
        var leavesRoot = PlayerRoot is not null && events.SelectedNode?.GetComponent<Selectable>()?.FindNeighbour(move.Direction) is { } next
            && !IsUnderPlayerRoot(next.Node);
        if (!leavesRoot) EventSystem.Execute(events.SelectedNode, move, EventKind.Move);
        return move.IsUsed;
    }
}
