using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Regatta;

[StoredAs("Zarnock.Events.RegattaDataModel")]
public sealed class RegattaDataModel : BinaryDataModel<RegattaData>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>The term of the player's name.</summary>
    public const string UserName = "Me";

    /// <summary>For developers: these race in place of those that the settings name.</summary>
    public bool UseDebugBots { get; set; }

    public List<ETournamentBotDifficulty> DebugBots { get; } =
        [ETournamentBotDifficulty.Easy, ETournamentBotDifficulty.Medium, ETournamentBotDifficulty.Hard, ETournamentBotDifficulty.Super];

    public bool IsRegattaActive => !string.IsNullOrEmpty(Data.CurrentRegattaId);
    public RegattaActivityData Activity => Data.RegattaActivityData;
    public RegattaPlayerData? User => Data.UserProgressData;

    /// <summary>The player first.</summary>
    public List<RegattaPlayerData> GetParticipants() => User is null ? [.. Data.BotsProgressData] : [User, .. Data.BotsProgressData];

    public List<RegattaPlayerData> GetSortedParticipants() => [.. GetParticipants().OrderBy(participant => participant.Position)];

    /// <summary>Forgets the race, but not the day.</summary>
    public void ResetData()
    {
        Persistence = new RegattaData { IsInfoPanelShowed = Data.IsInfoPanelShowed, RegattaActivityData = Activity };
        Save();
    }
}
