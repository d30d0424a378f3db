using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>The offer to be rid of advertisements.</summary>
public interface INoAdsModule
{
    bool CanShowNoAdsWidgets { get; }
}

[Unfinished("there is no such offer yet")]
public sealed class NoAdsModule : INoAdsModule
{
    public bool CanShowNoAdsWidgets => false;
}

public sealed record NoAdsPurchasedSignal;
