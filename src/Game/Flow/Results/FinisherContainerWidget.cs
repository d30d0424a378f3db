using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Flow;

/// <summary>Has a place on the result for something special that the player has just reached.</summary>
[Unfinished("there is nothing special yet")]
public sealed class FinisherContainerWidget : UiComponent
{
    /// <summary>Ends when it is there, or at once when there is nothing to show.</summary>
    public Task TryShowFinisher() => Task.CompletedTask;

    public void HideWidget() { }
}
