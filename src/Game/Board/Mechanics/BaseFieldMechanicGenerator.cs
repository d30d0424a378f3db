using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Board;

public abstract class BaseFieldMechanicGenerator : IFieldMechanicGenerator
{
    readonly CompositeDisposable m_subscriptions = [];

    [Inject] protected readonly SaveLevelsController m_saveLevelsController = null!;
    [Inject] protected readonly SignalBus m_signalBus = null!;

    /// <summary>The board, from Initialize to DeInitialize.</summary>
    protected BaseFieldController m_baseFieldController = null!;

    /// <summary>The tags of this kind, in the order of the text.</summary>
    protected List<TagParseData> m_tagParseData = [];

    public abstract string GetName();
    public abstract int Priority { get; }
    public abstract Task GenerateMechanics();

    public virtual void Initialize(BaseFieldController fieldController, List<TagParseData> tagParseData)
    {
        (m_baseFieldController, m_tagParseData) = (fieldController, tagParseData);
        m_signalBus.Listen<BeforeLevelEndMoveSignal>(m_subscriptions, BeforeLevelEndMoveSignal);
    }

    public virtual void DeInitialize()
    {
        m_baseFieldController = null!;
        m_subscriptions.Clear();
    }

    protected virtual void BeforeLevelEndMoveSignal(BeforeLevelEndMoveSignal signal) => MechanicProcess(signal.EndMoveData);

    /// <summary>All cells that the tags mark. What lies beyond the board is a mistake of the level: it is told and passed over.</summary>
    protected IEnumerable<CellController> GetTaggedCells() => m_tagParseData.SelectMany(GetTaggedCells);

    protected IEnumerable<CellController> GetTaggedCells(TagParseData tag)
    {
        var cells = m_baseFieldController.GetCellControllers();
        var (start, end) = (Math.Max(tag.StartCellIndex, 0), Math.Min(tag.EndCellIndex, cells.Count - 1));
        if (start != tag.StartCellIndex || end != tag.EndCellIndex)
            Log.Error($"The tag \"{tag.Tag}\" of level {m_baseFieldController.LevelId} marks cells {tag.StartCellIndex} to {tag.EndCellIndex} of {cells.Count}.");
        for (var i = start; i <= end; i++) yield return cells[i];
    }

    /// <summary>A letter was written and judged.</summary>
    protected abstract void MechanicProcess(EndMoveData endMoveData);
}
