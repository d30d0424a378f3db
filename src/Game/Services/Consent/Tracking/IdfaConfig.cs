namespace Zarnock.Game.Services;

public sealed class IdfaConfig
{
    /// <summary>The name of the picture behind the question, up to its number.</summary>
    public string BgResourcesPath = "";

    /// <summary>−1 for no picture.</summary>
    public int BgImageIdx = -1;

    /// <summary>A term; empty for no text.</summary>
    public string BackgroundText = "";

    /// <summary>Explain the question before the system asks it.</summary>
    public bool ShowPreRequest;

    public string? BackgroundResourcesPath => BgImageIdx < 0 ? null : $"{BgResourcesPath}{BgImageIdx}";
}
