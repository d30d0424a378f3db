using Zarnock.Engine.Input;

namespace Halvane;

/// <summary>What a <see cref="HalvaneInputModule"/> tells its handlers.</summary>
public sealed class HalvanePointerEventData(EventSystem? eventSystem) : PointerEventData(eventSystem)
{
    public PointerKind Kind { get; set; }

    /// <summary>The same for all buttons of a mouse, and never again for another finger.</summary>
    public int PhysicalPointerId { get; set; }

    /// <summary>The press, drag or hover ends because the pointer is taken away, and not by what the player did.</summary>
    public bool Canceled { get; set; }
}
