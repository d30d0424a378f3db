using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events;

/// <summary>The gift that the player comes nearer to with every level.</summary>
[Unfinished("there are no gifts yet: it stays hidden")]
public sealed class FerrowispGiftWidget : UiComponent
{
    public void Show() => Node.ActiveSelf = false;

    public void Hide() => Node.ActiveSelf = false;
}
