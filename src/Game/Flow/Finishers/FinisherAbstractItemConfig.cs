using System.Globalization;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>An achievement that a finisher can name. Its terms are "finisher.ID" and "finisher.ID_note".</summary>
public abstract class FinisherAbstractItemConfig
{
    [Inject] protected readonly FinisherStorageModel m_storageModel = null!;
    [Inject] readonly StatisticsStorageModel m_statisticsStorageModel = null!;

    public required string Id { get; init; }
    public required string Icon { get; init; }
    public string ValueFormat { get; init; } = "<b>{0}</b>";

    public string Title => Terms.Translate($"finisher.{Id}");
    public virtual ITemplate<DefaultFinisherWidget> WidgetTemplate => Template.Of<DefaultFinisherTemplate>();

    protected Statistics Statistics => m_statisticsStorageModel.Data.Statistics;

    /// <summary>None is named twice in a row.</summary>
    public virtual bool IsAvailable() => m_storageModel.Data.LastFinisherShowId != Id;

    /// <summary>Called before its description is asked for.</summary>
    public virtual void SetFinisherShowed() { }

    public virtual string GetDescription() => Terms.Translate($"finisher.{Id}_note");

    public void MarkAsLast()
    {
        m_storageModel.Data.LastFinisherShowId = Id;
        m_storageModel.Save();
    }

    protected string Describe(object value) => Terms.Translate($"finisher.{Id}_note", string.Format(CultureInfo.CurrentCulture, ValueFormat, value));
}
