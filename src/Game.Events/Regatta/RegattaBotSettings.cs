using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Regatta;

public sealed class RegattaBotSettings
{
    public ETournamentBotDifficulty Difficulty { get; set; }

    /// <summary>Short of the line, it never finishes.</summary>
    public float MaxProgress { get; set; }
    public int StartProgress { get; set; }
    public float MinHoursToCompleteLevel { get; set; }
    public float MaxHoursToCompleteLevel { get; set; }
    public float StartEventDelayHours { get; set; }

    /// <summary>While it is behind, each level that the player wins pushes it on.</summary>
    public bool BoostTriggerEnabled { get; set; }
    public float BoostTriggerValue { get; set; }
}
