using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Flow;

/// <summary>Lives are about to be added that the player has to see coming: the counter lets hearts fly from <paramref name="Tag"/>.</summary>
/// <param name="EnergyClaimedCallback">The hearts have arrived.</param>
/// <param name="EndCallback">The counter has come to rest.</param>
public sealed record HeartsAwaiter(int Count, Node Tag, Action? EnergyClaimedCallback, Action? EndCallback);
