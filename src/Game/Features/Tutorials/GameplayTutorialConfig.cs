/*
 * Holds the remote switch of the guided start; RemoteData begins as a new object, so IsEnabled is
 * false until something sets it.
 */
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The guided start of the game.</summary>
[Unfinished("where its levels are, and its times")]
public sealed class GameplayTutorialConfig : RemoteConfig
{
    [RemoteJSONField("gameplay_tutorial_remote_data", typeof(GameplayTutorialRemoteData))] internal GameplayTutorialRemoteData m_remoteData = new();

    public GameplayTutorialRemoteData RemoteData => m_remoteData;
}

public sealed class GameplayTutorialRemoteData
{
    public bool IsEnabled { get; set; }
}
