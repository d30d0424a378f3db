using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Input;

/// <summary>A pointer as handlers see it. Positions are pixels of the window from its lower left corner.</summary>
public class PointerEventData(EventSystem? eventSystem) : EventData(eventSystem)
{
    /// <summary>-1, -2 and -3 for the mouse's primary, secondary and middle button, 0 and more for fingers.</summary>
    public int PointerId { get; set; } = -1;
    public PointerButton Button { get; set; }
    public int DisplayIndex { get; set; }
    public int Frame { get; set; }

    public Vector2 Position { get; set; }
    public Vector2 Delta { get; set; }
    public Vector2 PressPosition { get; set; }
    public Vector2 ScrollDelta { get; set; }

    /// <summary>Seconds of unscaled time.</summary>
    public double ClickTime { get; set; }
    public int ClickCount { get; set; }

    /// <summary>False once a drag began or a handler spoke for the press: its release is no click.</summary>
    public bool IsEligibleForClick { get; set; }
    public bool IsDragging { get; set; }
    public bool UsesDragThreshold { get; set; } = true;

    /// <summary>The topmost node under the pointer.</summary>
    public Node? EnteredNode { get; set; }
    /// <summary>All that the pointer is over: the entered node and its parents.</summary>
    public List<Node> Hovered { get; } = [];

    /// <summary>Who handled the press.</summary>
    public Node? PressNode { get; set; }
    /// <summary>What lay under the press, whether or not it handles presses.</summary>
    public Node? RawPressNode { get; set; }
    public Node? ClickNode { get; set; }
    public Node? DragNode { get; set; }

    public RaycastResult CurrentRaycast { get; set; }
    public RaycastResult PressRaycast { get; set; }

    /// <summary>A pen has the id of the mouse, whose pointer it moves.</summary>
    public bool IsPen { get; set; }
    public float Pressure { get; set; }
    public Vector2 Radius { get; set; }
    public float AltitudeAngle { get; set; }
    public float AzimuthAngle { get; set; }
    public float Twist { get; set; }
}
