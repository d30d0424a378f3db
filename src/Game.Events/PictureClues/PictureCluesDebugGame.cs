using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesDebugGameController(Container container) : BaseModuleDebugController<PictureCluesDebugGame>(container);

public sealed class PictureCluesDebugGame : BaseModuleDebug
{
    [Inject] readonly PictureCluesStorageModel m_storageModel = null!;
    [Inject] readonly PictureCluesBundleLoaderController m_bundleLoader = null!;

    [Category("Picture Clues")]
    public int CurrentLevelIndex
    {
        get => m_storageModel.Data.CurrentLevelIndex;
        set
        {
            m_storageModel.Data.CurrentLevelIndex = value;
            m_storageModel.Save();
            m_bundleLoader.ClearData();
        }
    }
}
