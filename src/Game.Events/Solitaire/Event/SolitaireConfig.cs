/*
 * Pairs settings that a remote key can replace with local ones that have no key.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("solitaire_remote_data", typeof(SolitaireRemoteData))] public SolitaireRemoteData RemoteData = new();

    public SolitaireLocalData LocalData = new();
}
