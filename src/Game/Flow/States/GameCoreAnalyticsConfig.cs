/*
 * Switches, on by default, that the states check before they report a level's start, its loss or
 * the end of loading.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

public sealed class GameCoreAnalyticsConfig : RemoteConfig
{
    [RemoteBoolField("send_event_game_start")] public bool SendEventGameStart = true;
    [RemoteBoolField("send_event_game_fail")] public bool SendEventGameFail = true;
    [RemoteBoolField("send_event_complete_load")] public bool SendEventCompleteLoad = true;
}
