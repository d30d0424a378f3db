using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireRemoteData
{
    public bool IsEventEnabled { get; set; }

    /// <summary>How many levels a player must have won to be invited, beyond what all events ask.</summary>
    public int LevelToAvailable { get; set; }

    /// <summary>Null for the usual place on the content server.</summary>
    public string? LevelsLoaderUrl { get; set; }

    public ThematicsEventBundleLoaderData BundleLoaderData { get; set; } = new();
    public List<ThematicsEventRemoteData>? SolitaireLevelsData { get; set; }
    public List<ForcedFinishEventData>? ForcedFinishEventsList { get; set; }
}
