using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events;

/// <summary>Shows what of the events a player loses with a level.</summary>
[Unfinished("there are no events yet: nothing is lost")]
public sealed class FailCurrencyContainer : UiComponent
{
    public bool HasActiveItems => false;

    public void ShowWidget(string levelId) => Node.ActiveSelf = false;

    public void HideWidget() => Node.ActiveSelf = false;
}
