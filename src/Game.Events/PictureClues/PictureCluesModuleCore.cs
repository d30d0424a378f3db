using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Follows the levels that are begun and won, and has the next level with a picture ready.</summary>
public sealed class PictureCluesModuleCore(
    PictureCluesDataProvider dataProvider, PictureCluesStorageModel storageModel, PictureCluesBundleLoaderController bundleLoader,
    PictureCluesImageLoader imageLoader, LevelModeProvider levelModeProvider, SignalBus signalBus) : IPreLoadInit, ITutorial
{
    public int Order => 0;

    public void PostLoadInit()
    {
        if (!dataProvider.IsModuleEnabled) return;
        bundleLoader.TryLoadCurrentBundle().Forget();
        signalBus.Subscribe<Play.LevelStartedSignal>(OnLevelStarted);
        signalBus.Subscribe<LevelCompletedSignal>(OnLevelCompleted);
    }

    public void CompleteTutorial()
    {
        storageModel.Data.IsHandTutorialCompleted = true;
        storageModel.Save();
    }

    void OnLevelStarted()
    {
        if (levelModeProvider.GetCurrentLevelMode() != ELevelMode.PictureClues) return;
        storageModel.Data.IsLevelInProgress = true;
        storageModel.Save();
    }

    void OnLevelCompleted(LevelCompletedSignal signal)
    {
        if (signal.LevelMode == ELevelMode.PictureClues)
        {
            storageModel.Data.LevelsSaves.Remove(signal.LevelId);
            storageModel.Data.IsLevelInProgress = false;
            storageModel.Save();

            // The player is at the next level already.
            imageLoader.Delete(PictureCluesDataProvider.GetPictureName(dataProvider.GetCurrentLevelIndex() - 1));
            bundleLoader.ClearData();
        }
        if (signal.LevelMode is ELevelMode.PictureClues or ELevelMode.Endless) bundleLoader.TryLoadNextBundle().Forget();
    }
}
