using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

/// <summary>The one way into a level, whatever button leads there.</summary>
public interface IStartLevelManager
{
    /// <param name="endCallback">Told whether the level begins.</param>
    void TryStartLevel(ELevelMode mode, EInterstitialShowPlacement showPlacement, Action<bool>? endCallback = null, bool skipInterstitial = false);
}

public sealed class StartLevelManager(StartLevelControllerFactory factory) : IStartLevelManager
{
    public void TryStartLevel(ELevelMode mode, EInterstitialShowPlacement showPlacement, Action<bool>? endCallback = null, bool skipInterstitial = false)
    {
        if (factory.CreateController(mode) is { } controller) controller.TryStartLevel(showPlacement, endCallback, skipInterstitial);
        else endCallback?.Invoke(false);
    }
}
