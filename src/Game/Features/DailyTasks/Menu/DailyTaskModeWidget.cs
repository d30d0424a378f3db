/*
 * Runs the button that leads into the secret level, labelled Continue if a save of that level
 * exists and Start if not. A tap goes to OnStartLevel, which waits for the levels to load and then
 * asks for the start. The callback of that request either hides the menu or gives the button back.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The button that fetches the secret level and starts it.</summary>
public sealed class DailyTaskModeWidget : UiComponent
{
    [Wired] internal UIButtonWidget m_startButtonWidget = null!;

    [Inject] DailyTaskRemoteEventLevelsLoader LevelsLoader { get; set; } = null!;
    [Inject] IDailyTaskModule Module { get; set; } = null!;
    [Inject] SaveLevelsController LevelsController { get; set; } = null!;
    [Inject] IStartLevelManager StartLevelManager { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    public void ShowWidget()
    {
        UpdateText();
        SetInteractable(true);
    }

    public void UpdateText() =>
        m_startButtonWidget.SetText(Terms.Translate(LevelsController.IsExistSaveLevelData(Module.GetBonusLevelId()) ? "Continue" : "Start"));

    public void SetInteractable(bool isInteractable) => m_startButtonWidget.Interactable = isInteractable;

    protected override void OnAwake() => m_startButtonWidget.AddListener(() => OnStartLevel().Forget());

    async Task OnStartLevel()
    {
        // Locked before the first await, so a second tap cannot begin another load. A failed load,
        // a menu that is gone or a refused start unlocks it; after a successful start it stays
        // locked until ShowWidget or SetInteractable is called.
        SetInteractable(false);

        // The player may have gone into another level while this one was fetched.
        if (!await LevelsLoader.TryLoadBundle("manual") || !PoolablePanelsPresenter.IsPanelShown<EndlessMenuPanel>())
        {
            SetInteractable(true);
            return;
        }
        // The menu is hidden only once the start is confirmed, so a refusal leaves the player with
        // a button to try again.
        StartLevelManager.TryStartLevel(ELevelMode.DailyTask, EInterstitialShowPlacement.StartLevel, isStarted =>
        {
            if (isStarted) PoolablePanelsPresenter.HidePanel<EndlessMenuPanel>();
            else SetInteractable(true);
        });
    }
}
