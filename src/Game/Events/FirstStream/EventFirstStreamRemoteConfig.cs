/*
 * Holds the remote settings of the first stream; without a remote value, RemoteData creates
 * default ones once and keeps them.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

public sealed class EventFirstStreamRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("first_stream_remote_data", typeof(EventFirstStreamRemoteData))]
    internal EventFirstStreamRemoteData? m_eventFirstStreamRemoteData;

    public EventFirstStreamRemoteData RemoteData => m_eventFirstStreamRemoteData ??= new();
}
