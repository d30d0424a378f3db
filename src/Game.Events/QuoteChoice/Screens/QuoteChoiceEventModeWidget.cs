/*
 * Starts the drawn level. QuoteChoiceEventPanel sends clicks to StartLevel, shows and hides the
 * button through SetActive, and leaves the screen on LevelStarted.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The button into the saying that the reels show.</summary>
public sealed class QuoteChoiceEventModeWidget : BaseModeStartButtonWidget
{
    public QuoteChoiceEventModeWidget() => (m_levelMode, m_showAtStart) = (ELevelMode.QuoteChoice, false);

    public event Action? LevelStarted;

    [Inject] IStartLevelManager StartLevelManager { get; set; } = null!;
    [Inject] QuoteChoiceRemoteEventLevelsLoader Levels { get; set; } = null!;
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    public void SetActive(bool isActive)
    {
        // HideWidget runs while the node is still active, and only if it was; ShowWidget runs once
        // it is active again.
        if (!isActive && Node.ActiveSelf) HideWidget();
        Node.ActiveSelf = isActive;
        if (isActive) ShowWidget();
    }

    public void StartLevel()
    {
        if (!Levels.IsBundleLoaded()) return;

        // Takes no second click while the answer is open. A refusal makes the button usable again;
        // after a start it stays off.
        Interactable = false;
        StartLevelManager.TryStartLevel(m_levelMode, EInterstitialShowPlacement.StartLevel, isStarted =>
        {
            Interactable = !isStarted;
            if (isStarted) LevelStarted?.Invoke();
        });
    }

    /// <summary>
    /// With no level completed this gives 1.
    /// </summary>
    protected override int GetCurrentLevelNumber() => Storage.Data.AllCompletedLevelsInBundle + 1;
}
