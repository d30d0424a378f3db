/*
 * Board signals become progress on daily tasks here: each class names its data and signal types in
 * its base and overrides what differs, such as which signals count or when the task can be given.
 * DailyTaskBehaviorFactory resolves a behaviour by type and sets its data first.
 * DailyTaskGenerator then asks CanRunTask when it draws tasks, but not when it brings back those
 * already given.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Features.DailyTasks;

// The tasks that count what happens on the board.

public sealed class OpenLetterTaskBehaviour : BaseDailyTaskBehavior<BaseDailyTaskData, LetterDecryptSignal>
{
    public override string GetAnalyticsId() => $"{MaxCount}_rezezad_resolved";
}

public sealed class OpenSpecificLetterTaskBehaviour(ILocalizationProvider localization) : BaseDailyTaskBehavior<OpenSpecificLetterTaskData, LetterDecryptSignal>
{
    /// <summary>
    /// Looked up anew at each use, so a change of language changes the letter that counts. Null
    /// when the task has none for the current language.
    /// </summary>
    string? Letter => CurrentData.LetterLanguageDictionary.GetValueOrDefault(localization.LanguageCode.CurrentValue);

    public override string GetAnalyticsId() => $"{MaxCount}_rezezad_{Letter ?? "err"}_resolved";

    /// <summary>Without a letter it could never be done, and would hold up the whole day.</summary>
    public override bool CanRunTask() => Letter is not null;

    /// <summary>
    /// Case is ignored, and a null Letter equals nothing, so no signal counts then.
    /// </summary>
    protected override bool Counts(LetterDecryptSignal signal) => signal.Letter.Equals(Letter, StringComparison.InvariantCultureIgnoreCase);

    protected override object[] GetDescriptionFormatElements() => [Letter ?? "ERR"];
}

/// <summary>
/// CharactersCountInWord is a minimum: at 4, a word of five letters counts, and so does "don't",
/// whose apostrophe is left out.
/// </summary>
public sealed class OpenWordTaskBehaviour : BaseDailyTaskBehavior<OpenWordTaskData, WordOpenSignal>
{
    public override string GetAnalyticsId() => $"{MaxCount}_word_{CurrentData.CharactersCountInWord}_resolved";

    /// <summary>The comma behind a word is none of its letters; those that were hidden are.</summary>
    protected override bool Counts(WordOpenSignal signal) =>
        signal.Word.Count(static symbol => symbol == LevelVariant.EncryptedSymbol || char.IsLetter(symbol)) >= CurrentData.CharactersCountInWord;

    protected override object[] GetDescriptionFormatElements() => [CurrentData.CharactersCountInWord];
}

public sealed class UseHintTaskBehaviour(EndlessStorageModel endlessStorageModel, HintConfig hintConfig) : BaseDailyTaskBehavior<BaseDailyTaskData, BoosterUsedSignal>
{
    public override string GetAnalyticsId() => $"{MaxCount}_use_hint";

    public override bool CanRunTask() => endlessStorageModel.CurrentLevelNumber >= hintConfig.AvailableLevel;
}

public sealed partial class UnlockLockerTaskBehaviour(AllAvailableLevelsListDataProvider levelsProvider) : BaseDailyTaskBehavior<BaseDailyTaskData, LockerUnlockedSignal>
{
    public override string GetAnalyticsId() => $"{MaxCount}_unlock_lockers";

    /// <summary>Levels are read only until enough locks are found.</summary>
    public override bool CanRunTask()
    {
        var locks = 0;
        // The sum grows inside the predicate, so Any stops at the level that reaches MaxCount:
        // with 5 wanted and levels of 2, 2 and 3 locks, it stops at the third.
        return levelsProvider.CollectAllInCompletedLevelsDataList().Any(level => (locks += GetLockersCount(level)) >= MaxCount);
    }

    static int GetLockersCount(BaseLevelData level)
    {
        // Must come before the tags are read. "n1" = 2, "n2" = 1 and a "set" of "[1-4][2-7]" give
        // 2 + 1 + 2 = 5; a level without the tag gives 0.
        level.ParseLevel();
        return level.GetTagParameters(LevelTags.Lock)?.Sum(parameter => parameter.Key switch
        {
            "n1" or "n2" => int.TryParse(parameter.Value, CultureInfo.InvariantCulture, out var count) ? count : 0,
            "set" => PlacedLock().Count(parameter.Value),
            _ => 0,
        }) ?? 0;
    }

    [GeneratedRegex(@"\[(\d+)-(\d+)\]")]
    private static partial Regex PlacedLock();
}
