/*
 * Exposes the remote settings of booster sessions, which begin as a default-constructed object,
 * not null.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Rewards;

public sealed class SessionBoosterConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("session_booster_data", typeof(SessionBoosterRemoteData))] SessionBoosterRemoteData m_remoteData = new();

    public SessionBoosterRemoteData RemoteData => m_remoteData;
}
