using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Points at the start button while the player is guided through the first levels.</summary>
[Unfinished("there is no guided start yet: it stays hidden")]
public sealed class GameplayTutorialMenuHandWidget : UiComponent
{
    public void ShowWidget() => Node.ActiveSelf = false;
    public void HideWidget() => Node.ActiveSelf = false;
}
