/*
 * Starts the next duel from a button and tells the panel when it has begun. StartLevel checks that
 * the button and the level are ready, then asks the start manager and takes its answer in a
 * callback. LevelStartedCommand fires only if the start succeeded.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

/// <summary>The button that begins the next duel.</summary>
public sealed class DuelTowersEventModeWidget : UiComponent
{
    [Wired] internal UIButtonWidget m_startButtonWidget = null!;
    [Wired] internal StartLevelModeContainer m_levelModeContainer = null!;

    readonly Subject<Unit> m_levelStarted = new();

    public Observable<Unit> LevelStartedCommand => m_levelStarted;

    [Inject] IStartLevelManager StartLevelManager { get; set; } = null!;
    [Inject] DuelTowersRemoteEventLevelsLoader Levels { get; set; } = null!;
    [Inject] LevelRecords LevelRecords { get; set; } = null!;

    /// <summary>Shows what kind of duel is next.</summary>
    public void UpdateHardLevel() => m_levelModeContainer.ShowLevelMode(Levels.GetLevelData());

    public void HideWidget() => Node.ActiveSelf = false;

    public void StartLevel()
    {
        // The button's state is checked here as well, since the panel can call this without a
        // click.
        if (!m_startButtonWidget.Interactable || !Levels.IsBundleLoaded() || Levels.GetLevelData() is not { } level) return;
        // Disabled until the answer is in, against a second start. It comes back only after a
        // refusal.
        m_startButtonWidget.Interactable = false;
        LevelRecords.Forget(level.GetLevelId());
        StartLevelManager.TryStartLevel(ELevelMode.DuelTowers, EInterstitialShowPlacement.StartLevel, isStarted =>
        {
            if (isStarted) m_levelStarted.OnNext(default);
            else m_startButtonWidget.Interactable = true;
        });
    }

    protected override void OnAwake() => m_startButtonWidget.AddListener(StartLevel);
}
