using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Services;

/// <summary>Decides when an advertisement may interrupt a level, and shows it.</summary>
[Unfinished("it never interrupts")]
public sealed class InLevelInterstitialShowController : UiComponent
{
    public void Initialize(BaseLevelData levelData) { }

    public bool IsEnabled() => false;

    public bool IsInterstitialAvailable() => false;

    /// <param name="onClosed">Called once in any case.</param>
    public void ShowInterstitial(Action onClosed) => onClosed();
}
