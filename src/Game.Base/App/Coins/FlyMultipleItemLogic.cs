using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.App;

/// <summary>The flight of coins: even a single one bursts out first.</summary>
public sealed class FlyMultipleItemLogic : FlyItemLogic
{
    public FlyMultipleItemLogic() => BurstsAlways = true;
}
