/*
 * Gives the preview panels derived from it one shared source, the injected curtain storage model,
 * and a start delay of 0.25.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Board;

public abstract class BaseWordCurtainPreviewPanel : MechanicPreviewPanel
{
    [Inject] readonly WordCurtainStorageModel m_storageModel = null!;

    protected BaseWordCurtainPreviewPanel() => m_startAnimationDelay = 0.25f;

    protected override IMechanicPreviewStorageModel StorageModel => m_storageModel;
}
