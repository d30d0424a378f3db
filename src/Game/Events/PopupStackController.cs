using Zarnock.Engine;

namespace Zarnock.Game.Events;

/// <summary>Brings up in the menu what events and offers have to say.</summary>
[Unfinished("there are no events yet")]
public sealed class PopupStackController
{
    public Task UpdatePopupStackState() => Task.CompletedTask;
}
