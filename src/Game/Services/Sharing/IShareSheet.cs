namespace Zarnock.Game.Services;

/// <param name="PicturePath">A PNG file.</param>
public sealed record SharedContent(string PicturePath, string Subject, string Text, string Link);

/// <summary>Hands something to whatever the player's system has for sending it to others.</summary>
public interface IShareSheet
{
    void Share(SharedContent content);
}

/// <summary>Where shared pictures say that the game can be had.</summary>
public sealed class ShareConfig
{
    public string InstallLink { get; set; } = "";
}
