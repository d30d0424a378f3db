using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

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
    public override string GetDescription() => Describe(Variant!.GetEncryptedSymbolsCount());
}

public sealed class FinisherTimeRecordItemConfig : FinisherAbstractItemConfig
{
    public override bool IsAvailable() => base.IsAvailable() && Statistics.IsTimeRecord;
}

public sealed class FinisherWinStreakNewRecordItemConfig : FinisherAbstractItemConfig
{
    /// <summary>Who seldom loses would read of it after every level.</summary>
    public int RecordStep { get; init; } = 10;

    public override bool IsAvailable() => base.IsAvailable() && Statistics.WinStreak >= Math.Max(Statistics.MaxWinStreak, RecordStep)
        && Statistics.WinStreak % RecordStep == 0;
    public override string GetDescription() => Describe(Statistics.WinStreak);
}

/// <summary>Is named once in a player's life.</summary>
public sealed class FinisherWinStreakItemConfig : FinisherAbstractItemConfig
{
    public int WinStreak { get; init; } = 10;

    public override bool IsAvailable() => base.IsAvailable() && Statistics.WinStreak >= WinStreak && m_storageModel.GetStepsCount(Id) == 0;
    public override void SetFinisherShowed() => m_storageModel.SetStepsCount(Id, 1);
    public override string GetDescription() => Describe(WinStreak);
}
