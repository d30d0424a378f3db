using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Flow;

/// <summary>The one way into a level, whatever button leads there.</summary>
public interface IStartLevelManager
{
    /// <param name="endCallback">Told whether the level begins.</param>
    void TryStartLevel(ELevelMode mode, EInterstitialShowPlacement showPlacement, Action<bool>? endCallback = null, bool skipInterstitial = false);
}

public sealed class StartLevelManager(StartLevelControllerFactory factory, EventStartProcessor events, IRaycastBlockerService blocker) : IStartLevelManager
{
    /// <summary>The states of the game take so long to get from the menu to the cover.</summary>
    const int FramesToCover = 3;

    public void TryStartLevel(ELevelMode mode, EInterstitialShowPlacement showPlacement, Action<bool>? endCallback = null, bool skipInterstitial = false)
    {
        if (factory.CreateController(mode) is { } controller) controller.TryStartLevel(showPlacement, OnEnded, skipInterstitial);
        else endCallback?.Invoke(false);

        void OnEnded(bool isStarted)
        {
            if (isStarted)
            {
                events.StartUnannounced();
                // A screen that is opened meanwhile would stand over the level.
                blocker.BlockDuring(WaitForCover()).Forget();
            }
            endCallback?.Invoke(isStarted);
        }
    }

    static async Task WaitForCover()
    {
        for (var frame = 0; frame < FramesToCover; frame++) await Wait.NextFrame();
    }
}
