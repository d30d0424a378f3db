/*
 * Joins the remote and the local settings of the guided start; both begin with the defaults of
 * their classes, so neither is null at first.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The guided start of the game.</summary>
public sealed class GameplayTutorialConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("gameplay_tutorial_remote_data", typeof(GameplayTutorialRemoteData))] internal GameplayTutorialRemoteData m_remoteData = new();
    internal GameplayTutorialLocalData m_localData = new();

    public GameplayTutorialRemoteData RemoteData => m_remoteData;
    public GameplayTutorialLocalData LocalData => m_localData;
}
