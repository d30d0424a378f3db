using Zarnock.Engine.Input;

namespace Halvane;

/// <summary>Asks what a pointer may do to a text. Listeners may change the answer.</summary>
public sealed class TextPointerRoutingQuery
{
    public PointerEventData? Pointer { get; set; }
    public PointerRoutingProfileRef Profile { get; set; }
}
