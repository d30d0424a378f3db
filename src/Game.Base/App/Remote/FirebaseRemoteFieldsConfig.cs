namespace Zarnock.Game.App;

public sealed class FirebaseRemoteFieldsConfig
{
    /// <summary>False leaves all settings as they came with the game.</summary>
    public bool IsRemoteConfigEnable = true;

    /// <summary>Seconds to wait for the newest values.</summary>
    public float WaitRemotesTimeout = 10;

    /// <summary>Report each key that is asked for in vain.</summary>
    public bool EnableRemoteConfigsLogWarnings = true;
}
