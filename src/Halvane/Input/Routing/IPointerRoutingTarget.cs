using Zarnock.Engine.Input;

namespace Halvane;

/// <summary>Decides for each pointer what it does to this object and to those below.</summary>
public interface IPointerRoutingTarget
{
    PointerRoutingProfileRef GetPointerRoutingProfile(PointerEventData eventData);
}
