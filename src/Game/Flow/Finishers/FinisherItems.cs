using System.Globalization;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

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

/// <summary>Is due whenever something that is counted passes another round number.</summary>
public abstract class FinisherStepItemConfig : FinisherAbstractItemConfig
{
    public int RecordStep { get; init; } = 100;

    public override bool IsAvailable() => base.IsAvailable() && m_storageModel.GetStepsCount(Id) < GetCurrentStep();
    public override void SetFinisherShowed() => m_storageModel.SetStepsCount(Id, GetCurrentStep());
    public override string GetDescription() => Describe(m_storageModel.GetStepsCount(Id) * RecordStep);

    protected abstract int GetCurrentValue();

    int GetCurrentStep() => RecordStep == 0 ? 0 : GetCurrentValue() / RecordStep;
}

public sealed class FinisherLevelCompletedItemConfig : FinisherStepItemConfig
{
    protected override int GetCurrentValue() => Statistics.LevelsCompleted;
}

public sealed class FinisherCharactersCompletedItemConfig : FinisherStepItemConfig
{
    protected override int GetCurrentValue() => Statistics.CharactersCompleted;
}

public sealed class FinisherWordsCompletedItemConfig : FinisherStepItemConfig
{
    protected override int GetCurrentValue() => Statistics.WordsCompleted;
}

/// <summary>Tells how few the town had thought able to do it, where they are few enough.</summary>
public abstract class FinisherShareItemConfig(double minPercentToShow, double maxPercentToShow) : FinisherAbstractItemConfig
{
    float Percents => LevelDataProvider.CurrentData?.GetCurrentLevelVariant() is { } variant ? GetPercents(variant) : 0;

    public override bool IsAvailable() => base.IsAvailable() && Percents > 0 && Percents >= minPercentToShow && Percents <= maxPercentToShow;
    public override string GetDescription() => Describe(Percents);

    protected abstract float GetPercents(LevelVariant variant);
}

public sealed class FinisherFasterCompletedItemConfig() : FinisherShareItemConfig(30, 60)
{
    protected override float GetPercents(LevelVariant variant) => variant.PassedLevel;
}

public sealed class FinisherFirstTryLevelCompletedItemConfig() : FinisherShareItemConfig(0, 50)
{
    protected override float GetPercents(LevelVariant variant) => variant.PassedLevelFirstTry;
}

/// <summary>Says something of a level that was announced as hard.</summary>
public sealed class FinisherHardLevelItemConfig(ELevelDifficulty difficulty) : FinisherAbstractItemConfig
{
    static LevelVariant? Variant => LevelDataProvider.CurrentData?.GetCurrentLevelVariant();

    public override bool IsAvailable() => Variant?.Difficulty == difficulty;
    public override string GetDescription() => Describe(Variant!.CurrentTextEncrypted.Count(static letter => letter == '#'));
}

public sealed class FinisherTimeRecordItemConfig : FinisherAbstractItemConfig
{
    public override bool IsAvailable() => base.IsAvailable() && Statistics.IsTimeRecord;
}

public sealed class FinisherWinStreakNewRecordItemConfig : FinisherAbstractItemConfig
{
    /// <summary>A shorter run is none to speak of.</summary>
    const int ShortestRun = 5;

    public override bool IsAvailable() => base.IsAvailable() && Statistics.WinStreak >= Math.Max(Statistics.MaxWinStreak, ShortestRun);
}

/// <summary>Is named once in a player's life.</summary>
public sealed class FinisherWinStreakItemConfig : FinisherAbstractItemConfig
{
    public int WinStreak { get; init; } = 10;

    public override bool IsAvailable() => base.IsAvailable() && Statistics.WinStreak >= WinStreak && m_storageModel.GetStepsCount(Id) == 0;
    public override void SetFinisherShowed() => m_storageModel.SetStepsCount(Id, 1);
    public override string GetDescription() => Describe(WinStreak);
}
