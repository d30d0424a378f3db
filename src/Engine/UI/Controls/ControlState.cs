namespace Zarnock.Engine.UI;

public enum ControlState
{
    Normal,
    /// <summary>A pointer is over the control.</summary>
    Highlighted,
    Pressed,
    Selected,
    Disabled,
}
