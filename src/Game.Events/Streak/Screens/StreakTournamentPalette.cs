using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Streak;

/// <summary>Dresses what is below it in the style of the day's first streak tournament.</summary>
public sealed class StreakTournamentPalette(EventsPaletteBindersContainer binders) : Component
{
    [Inject] StreakTournamentDataModel Model { get; set; } = null!;

    public void Apply()
    {
        binders.SetEventName(EventsConstants.EventsNames.StreakTournament);
        binders.InitializeById(Model.Activity.StartId);
    }

    protected override void OnStart() => Apply();
}
