using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Gives a node and those below it one profile, whatever else on the node has a say.</summary>
public sealed class PointerRouting : Component, IPointerRoutingTarget
{
    public PointerRoutingProfileRef Profile { get; set; }

    public PointerRoutingProfileRef GetPointerRoutingProfile(PointerEventData eventData) => Profile;
}
