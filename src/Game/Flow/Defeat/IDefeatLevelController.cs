using Zarnock.Game.Levels;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

/// <summary>Carries out what the player decides about a lost level.</summary>
public interface IDefeatLevelController
{
    void LeaveToMenu(BaseLevelData levelData, EInterstitialShowPlacement showPlacement);

    /// <summary>The level was not lost yet.</summary>
    /// <param name="successCallback">Told whether the level begins anew.</param>
    void RestartLevelFromGameplay(BaseLevelData levelData, EInterstitialShowPlacement showPlacement, Action<bool>? successCallback);

    /// <param name="leaveToMenuCallback">Called where the level can't be played any more.</param>
    void RestartLevel(BaseLevelData levelData, EInterstitialShowPlacement showPlacement, Action<bool>? successCallback, Action? leaveToMenuCallback);

    /// <param name="successCallback">Told whether the level goes on. After a yes it may hear a no, which means nothing.</param>
    void ReviveLevel(string placement, Action<bool>? successCallback);
}
