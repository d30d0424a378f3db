namespace Halvane;

/// <summary>What a pointer does to an object; a button n has the channel n + 1.</summary>
public enum PointerRoutingChannel : byte
{
    Hover,
    Primary,
    Secondary,
    Middle,
    Scroll,
}
