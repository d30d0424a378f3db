namespace Zarnock.Game.Save;

/// <summary>From what the key of the scrambled files is made.</summary>
public sealed class VelkConfigContainer
{
    /// <summary>Scrambled with <see cref="MaxSdkKey"/>.</summary>
    public string AdsKey = "";
    public string MaxSdkKey = "";
}
