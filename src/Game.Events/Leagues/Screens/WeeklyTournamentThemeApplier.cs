using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Dresses all that is marked below it in the player's league. What that league doesn't mention stays as it is.</summary>
public sealed class WeeklyTournamentThemeApplier : Component
{
    [Inject] WeeklyTournamentProvider Provider { get; set; } = null!;

    public void Apply()
    {
        foreach (var source in Node.FindAllBelow<WeeklyTournamentGraphicSource>(inactive: true))
            if (Provider.GetGraphicsConfig(source.VisualId) is { } visual) source.Apply(visual);
    }
}
