using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Services;

/// <summary>Offers hints to buy while a level is played.</summary>
[Unfinished("there is nothing to buy yet")]
public sealed class InAppHintPromotionController : UiComponent
{
    public void Initialize() { }

    public void DeInitialize() { }
}
