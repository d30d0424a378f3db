using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

[Unfinished("its looks")]
sealed class BombTemplate : Template<BombView>
{
    protected override Node Build(BombView bomb) => new("Bomb", rect: UiRect.Box(66, 132)) { bomb };
}
