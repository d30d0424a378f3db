using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesRemoteLevelsLoader : ChainBaseRemoteLevelsLoader
{
    readonly PictureCluesLevelLoaderPathCreator m_pathCreator;
    readonly PictureCluesStorageModel m_storageModel;

    public PictureCluesRemoteLevelsLoader(
        SignalBus signalBus, LevelsLoaderController levelsLoaderController, PictureCluesLevelLoaderPathCreator pathCreator, PictureCluesStorageModel storageModel)
        : base(signalBus, levelsLoaderController)
    {
        (m_pathCreator, m_storageModel) = (pathCreator, storageModel);
        levelsLoaderController.Init(pathCreator);
    }

    public override ELevelMode LevelMode => ELevelMode.PictureClues;

    public override int GetCurrentLevelIndex() => m_storageModel.Data.CurrentLevelIndex;

    public override string GetBundleAnalyticsName() => m_pathCreator.GetAnalyticsFileName(GetCurrentBundleId());

    public override Task<bool> TryLoadBundle(string loadTrigger, CancellationToken token = default) => RequestBundle(GetCurrentBundleId(), loadTrigger, token);
}
