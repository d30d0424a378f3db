using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// An input module that lets a pointer reach several things that lie on top of each other. For hover, for each button and for the wheel, the
/// <see cref="PointerRoutingProfile"/> of each says whether it gets the events and whether they go on to what lies beneath. Where nobody has a
/// profile, the topmost thing gets everything, as from the standard module.
/// </summary>
public sealed partial class HalvaneInputModule : InputModule
{
    /// <summary>Who has had which kind of event on the route that is being served.</summary>
    readonly HashSet<(EventKind, Node)> dispatched = [];
    readonly List<RoutedPointer> pointers = [];
    readonly Stack<RoutedPointer> pointerPool = [];
    int nextPointerId = 1;
    bool processing, canceling;

    /// <summary>The longest pause within a double click, in seconds.</summary>
    public float MultiClickInterval { get; set; } = 0.3f;
    public bool DeselectOnBackgroundClick { get; set; } = true;

    /// <summary>Goes on while the player works in another window.</summary>
    public bool IgnoreFocus { get; set; }

    /// <summary>When set, only this node and those below it take part.</summary>
    public Node? PlayerRoot { get; set; }

    /// <summary>Any handler may ask for it: whoever sends events looks after each one.</summary>
    internal bool CancelRequested { get; private set; }

    internal static double Now => GameHost.Current.Time.UnscaledNow;

    public override void Process()
    {
        if (processing) throw new InvalidOperationException("Pointer input processing cannot be reentered from an event callback.");
        if (!IsActiveAndEnabled || EventSystem is not { } events) return;
        RefreshInputSource();
        if (!events.HasFocus && !IgnoreFocus)
        {
            RequestCancel();
            return;
        }

        var hasFinished = false;
        processing = true;
        try
        {
            ReadPointers(events);
            Navigate(events);
            ProcessPointers();
            hasFinished = true;
        }
        finally
        {
            // A handler that throws leaves nothing half pressed.
            processing = false;
            if (CancelRequested || !hasFinished) RequestCancel();
        }
    }

    /// <summary>Ends every press, drag and hover without a click or a drop: at once, or when the event that is being sent has been handled.</summary>
    public void RequestCancel()
    {
        CancelRequested = true;
        if (processing || canceling) return;
        canceling = true;
        try
        {
            while (pointers.Count > 0) Remove(0);
            (CancelRequested, previousNavigation) = (false, Vector2.Zero);
        }
        finally
        {
            canceling = false;
        }
    }

    public override void Deactivate() => RequestCancel();

    /// <summary>Also true over something that only blocks. Any negative id means the mouse.</summary>
    public override bool IsPointerOverNode(int pointerId)
    {
        foreach (var pointer in pointers)
            if (pointer.IsOver && pointer.Finger == Math.Max(pointerId, RoutedPointer.NoFinger)) return true;
        return false;
    }

    /// <summary>Sends an event to a node, unless it has had one of that kind on this route.</summary>
    /// <returns>Whether a handler ran.</returns>
    public bool ExecuteOnce(Node? target, EventData data, EventKind kind) => Exists(target) && dispatched.Add((kind, target)) && EventSystem.Execute(target, data, kind);

    /// <summary>The same for the nearest handler from a node upward.</summary>
    /// <returns>That handler's node, even if it has had the event before.</returns>
    public Node? ExecuteHierarchy(Node? root, EventData data, EventKind kind)
    {
        var handler = FindHandler(root, kind);
        ExecuteOnce(handler, data, kind);
        return handler;
    }

    internal Node? FindHandler(Node? from, EventKind kind) => EventSystem.FindHandler(from, kind) is { } handler && IsUnderPlayerRoot(handler) ? handler : null;

    internal void ResetDispatch() => dispatched.Clear();

    internal bool IsUnderPlayerRoot(Node node)
    {
        Node? above = node;
        while (PlayerRoot is not null && above is not null && above != PlayerRoot) above = above.Parent;
        return above is not null;
    }

    /// <summary>A finger that has left stays for one more frame, in which it is still known to have been over something.</summary>
    void ProcessPointers()
    {
        for (var i = 0; i < pointers.Count && !CancelRequested; i++)
        {
            if (pointers[i].IsGone) Remove(i--);
            else pointers[i].Process();
        }
    }

    void Remove(int index)
    {
        pointers[index].Cancel();
        pointerPool.Push(pointers[index]);
        pointers.RemoveAt(index);
    }

    /// <summary>While a finger is down, there is no mouse.</summary>
    void ReadPointers(EventSystem events)
    {
        if (Input.HasMouse && Input.Touches.Count == 0) GetPointer(events, RoutedPointer.NoFinger, Input.MousePosition).ReadMouse(Input);
        else FindPointer(RoutedPointer.NoFinger)?.IsGone = true;
        for (var i = 0; i < Input.Touches.Count; i++)
        {
            var touch = Input.Touches[i];
            GetPointer(events, touch.Finger, touch.Position).ReadTouch(touch);
        }
    }

    RoutedPointer? FindPointer(int finger)
    {
        foreach (var pointer in pointers)
            if (pointer.Finger == finger && !pointer.IsGone) return pointer;
        return null;
    }

    RoutedPointer GetPointer(EventSystem events, int finger, Vector2 position)
    {
        if (FindPointer(finger) is { } known) return known;
        var pointer = pointerPool.TryPop(out var spare) ? spare : new(this, events);
        pointer.Begin(nextPointerId++, finger, position);
        pointers.Add(pointer);
        return pointer;
    }
}
