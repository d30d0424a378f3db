using Zarnock.Engine;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Flow;

/// <summary>Leads the player of a lost level through several offers to go on.</summary>
public interface IReviveController
{
    void ShowRevive(BaseEndgameController endgameController, FieldCounterController fieldCounterController);
}

[Unfinished("there is no way through several offers yet, and so no setting for it")]
public sealed class ReviveRemoteConfig
{
    /// <summary>Several offers, one after another, in place of a single popup.</summary>
    public bool NewReviveEnabled => false;
}
