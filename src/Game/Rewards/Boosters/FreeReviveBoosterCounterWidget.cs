using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Rewards;

/// <summary>Marks a counter whose next revive costs nothing.</summary>
[Unfinished("its movements")]
public sealed class FreeReviveBoosterCounterWidget : UiComponent
{
    public void SetActive(bool isActive) => Node.ActiveSelf = isActive;

    public void PlayActivationAnimation() => SetActive(true);

    public void PlayReviveAnimation() { }
}
