using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events;

/// <summary>Shows what of the week's tournament a player loses with a level.</summary>
[Unfinished("there are no tournaments yet: nothing is lost")]
public sealed class WeeklyTournamentFailCurrencyContainer : UiComponent
{
    internal BaseLevelData? m_baseLevelData;

    public bool HasItems => false;

    public void Initialize() => Node.ActiveSelf = false;
}
