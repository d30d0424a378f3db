using R3;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

public interface IGameplayTutorialModule
{
    /// <param name="onComplete">Called once when it is over, also when it had no levels to give.</param>
    void ShowTutorial(Action onComplete);
}

public interface IGameTutorialDebugModule
{
    void SkipTutorial();
}

/// <summary>The guided start: its levels one after another, and above them the choice of a language.</summary>
public sealed class GameTutorialModule(
    IGameplayTutorialController controller, UIManager uiManager, LocalizationStorageModel localizationStorageModel, SignalBus signalBus)
    : IGameplayTutorialModule, IGameTutorialDebugModule
{
    public void ShowTutorial(Action onComplete)
    {
        controller.EventTutorialComplete.Take(1).Subscribe(_ =>
        {
            uiManager.HidePanel<GameplayTutorialLanguagesPanel>();
            onComplete();
        });
        // However that ends: the game must not depend on the choice of a language.
        uiManager.ShowPanel<GameplayTutorialLanguagesPanel>(new GameplayTutorialLanguagesPanelData(OnLanguageChanged))
            .Completed += (_, _) => controller.StartTutorial().Forget();
    }

    public void SkipTutorial() => controller.SkipTutorial();

    void OnLanguageChanged(string language)
    {
        localizationStorageModel.Data.SavedLanguage = localizationStorageModel.Data.LastLanguage = language;
        localizationStorageModel.Save();
        Preferences.SetString(Terms.SavedLanguageKey, language);
        Terms.CurrentLanguage = language;
        signalBus.TryFire(new LanguageChangedSignal());
        controller.RestartTutorial();
    }
}
