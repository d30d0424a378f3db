namespace Zarnock.Game.Services;

/// <summary>Whether the player is free of advertisements.</summary>
public interface INoAdsProcessor
{
    bool NoAds { get; }
}

sealed class DefaultNoAdsProcessor : INoAdsProcessor
{
    public bool NoAds => false;
}
