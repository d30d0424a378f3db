using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Save;

namespace Zarnock.Game.Meta;

[StoredAs("Project.SourceCode.CustomMeta.LevelsSaveStorageModel")]
public sealed class LevelsSaveStorageModel : BinaryDataModel<LevelsSaveStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    [Inject] readonly EndlessStorageModel? m_campaign;

    /// <summary>A solved level leaves its letters here when the campaign has gone on. Killed in between, the game would give it anew.</summary>
    protected override DataModel? SavedFirst => m_campaign;
}
