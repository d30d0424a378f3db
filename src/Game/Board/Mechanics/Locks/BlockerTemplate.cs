using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

[Unfinished("its looks")]
sealed class BlockerTemplate : Template<Blocker>
{
    protected override Node Build(Blocker blocker) => new("Lock", rect: UiRect.Box(66, 132)) { blocker };
}
