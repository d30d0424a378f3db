/*
 * Keeps the saved tournament data and the player's name, which is made up at random when first
 * needed and saved at once.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Tournament;

[StoredAs("Zarnock.Tournaments.TournamentStorageModel")]
public sealed class TournamentStorageModel : BinaryDataModel<TournamentStorage>, IAutoBindDataModel, IAutoLoadDataModel, IContestantName
{
    [Inject] BotsProvider Bots { get; set; } = null!;

    string IContestantName.Current => Data.PlayerUsername;

    public string GetOrCreateUsername()
    {
        // A blank name counts as missing. Clearing a tournament leaves the name, so later ones
        // find it here.
        if (string.IsNullOrWhiteSpace(Data.PlayerUsername)) SetUsername(Bots.GetRandomNickname());
        return Data.PlayerUsername;
    }

    public void SetUsername(string name)
    {
        Data.PlayerUsername = name;
        Save();
    }
}
