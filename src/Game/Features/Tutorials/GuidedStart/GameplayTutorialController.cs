using R3;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Plays the levels of the guided start, one after another.</summary>
public sealed class GameplayTutorialController(
    GameplayTutorialFactory factory, GameplayTutorialDataModel dataModel, GameplayTutorialProvider provider, EndlessStorageModel endlessStorageModel, UIManager uiManager)
    : IGameplayTutorialController, ITutorial
{
    /// <summary>Where the campaign stands after the guided start.</summary>
    const int LevelIndexAfterTutorial = 3;

    readonly Subject<Unit> m_eventTutorialComplete = new();
    IGameplayTutorialLevel? m_currentLevel;

    public Observable<Unit> EventTutorialComplete => m_eventTutorialComplete;

    public async Task StartTutorial()
    {
        var variant = await provider.GetLevelVariant();
        if (!provider.IsTutorialNeedToShow())
        {
            // It was skipped meanwhile. Or another language took the farewell away while that closed, and nobody else would end the start.
            if (m_currentLevel is not null) End();
            return;
        }
        if (variant is null)
        {
            // Nothing is marked: the next visit to the menu tries again.
            LevelDataProvider.End();
            End();
            return;
        }
        m_currentLevel?.Dispose();
        m_currentLevel = factory.CreateLevelController();
        m_currentLevel.EventLevelComplete.Subscribe(_ => OnLevelComplete());
        m_currentLevel.StartLevel(variant);
    }

    public void RestartTutorial()
    {
        dataModel.IsLevelRestart = true;
        uiManager.HidePanel<GameplayTutorialPanel>(() => StartTutorial().Forget(), hideInstant: true);
    }

    public void SkipTutorial()
    {
        uiManager.HidePanel<GameplayTutorialRevivePopup>();
        uiManager.HidePanel<GameplayTutorialPanel>();
        if (m_currentLevel is null) return;
        dataModel.Data.IsSpecialLevelShown = dataModel.Data.IsTutorialFinishShown = true;
        endlessStorageModel.Data.CurrentLevelIndex.Value = endlessStorageModel.Data.CurrentLevelPointer.Value = LevelIndexAfterTutorial;
        OnLevelComplete();
    }

    public void CompleteTutorial() => SkipTutorial();

    void OnLevelComplete()
    {
        dataModel.Save();
        endlessStorageModel.Data.AttemptsCount = 0;
        endlessStorageModel.Save();
        if (provider.IsTutorialNeedToShow()) StartTutorial().Forget();
        else End();
    }

    void End()
    {
        m_currentLevel?.Dispose();
        m_currentLevel = null;
        m_eventTutorialComplete.OnNext(default);
    }
}
