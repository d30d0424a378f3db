/*
 * Defines the level boosters that need more than plain catalogue data: they work out for
 * themselves whether a level has a use for them, or how their count, picture or texts are made.
 * CanActivateOnLevel is handed the level, but titles and descriptions are not, so the open letter
 * asks LevelBoosterCore for it and the event tokens ask the event services, through the container
 * at the time of the call. BoostersRemoteConfig supplies the count of video hints, and LockTags
 * reads a level's lock tag for the booster that eases locks.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Events;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

/// <summary>
/// Of use only in a level with the bomb tag. Its texts get the count with a plus sign, so a Count
/// of 3 reads "+3".
/// </summary>
public sealed class BombTimerLevelBoosterConfig(string id) : LevelBoosterConfig(id, EGameBoosterType.AddBombsTimer, "booster-bomb")
{
    public override bool CanActivateOnLevel(BaseLevelData levelData, ELevelMode levelMode) => levelData.HasTag(LevelTags.Bomb);

    public override string GetTitle() => Terms.Translate(NameKey, $"+{Count}");

    public override string GetDescription() => Terms.Translate(DescriptionKey, $"+{Count}");
}

/// <summary>
/// Of use where the level asks for double locks by number, or places a lock with a strength above
/// 1: a lone lock of strength 1 does not count, one of 2 does.
/// </summary>
public sealed class RemoveDoubleLocksLevelBoosterConfig(string id) : LevelBoosterConfig(id, EGameBoosterType.RemoveDoubleLockers, "booster-key")
{
    public override bool CanActivateOnLevel(BaseLevelData levelData, ELevelMode levelMode) =>
        levelData.HasLocks(BlockerStaticProvider.DoubleLockerTag, strength => strength > 1);
}

public sealed class ScissorsLevelBoosterConfig(string id) : LevelBoosterConfig(id, EGameBoosterType.Scissors, "booster-scissors")
{
    /// <summary>
    /// At least one letter of the keyboard's alphabet must be missing from the text, whatever its
    /// case. With every letter in use, or without a current variant, the booster is refused.
    /// </summary>
    public override bool CanActivateOnLevel(BaseLevelData levelData, ELevelMode levelMode) => levelData.GetCurrentLevelVariant() is { } variant
        && AlphabetProvider.GetAlphabet(variant.KeyboardLanguage).Any(letter => !variant.CurrentTextOriginal.Contains(letter, StringComparison.OrdinalIgnoreCase));
}

/// <summary>Opens one letter everywhere: a common one of the language in which the level is written.</summary>
public sealed class OpenCharactersLevelBoosterConfig(string id, string defaultLetter, Container container)
    : LevelBoosterConfig(id, EGameBoosterType.OpenSpecificLetter, "booster-letter")
{
    /// <summary>
    /// A language without an entry here gets the default letter.
    /// </summary>
    public Dictionary<SystemLanguage, string> Characters { get; init; } = [];

    /// <summary>In the level that is played, or about to be.</summary>
    public string GetResolveValue() => GetLetter(container.Resolve<LevelBoosterCore>().LevelData);

    public bool IsItsLetter(string symbol) => symbol.Equals(GetResolveValue(), StringComparison.InvariantCultureIgnoreCase);

    /// <summary>
    /// Looks at the level passed in, where GetResolveValue goes by the one in LevelBoosterCore, so
    /// the answer does not depend on which level the core holds. Only encrypted symbols count: a
    /// letter that occurs solely in the open is nothing to reveal.
    /// </summary>
    public override bool CanActivateOnLevel(BaseLevelData levelData, ELevelMode levelMode) =>
        levelData.GetSymbolsList().Exists(symbol => symbol.Encrypted && symbol.Symbol.Equals(GetLetter(levelData), StringComparison.InvariantCultureIgnoreCase));

    public override string GetTitle() => Terms.Translate(NameKey, GetResolveValue().ToUpperInvariant());

    public override string GetDescription() => Terms.Translate(DescriptionKey, GetResolveValue().ToUpperInvariant());

    /// <summary>
    /// Without a level or a current variant the default letter is used, so the texts can also be
    /// made outside a level.
    /// </summary>
    string GetLetter(BaseLevelData? level) =>
        level?.GetCurrentLevelVariant() is { } variant ? Characters.GetValueOrDefault(variant.KeyboardLanguage, defaultLetter) : defaultLetter;
}

public sealed class ExtraRwHintLevelBoosterConfig(string id, BoostersRemoteConfig remote) : LevelBoosterConfig(id, EGameBoosterType.ExtraRwHint, "booster-video")
{
    /// <summary>
    /// Read from the remote settings at each call, so a Count given in the catalogue would have no
    /// effect.
    /// </summary>
    public override int Count => remote.ExtraRwHintCount;

    public override string GetDescription() => Terms.Translate(DescriptionKey, $"+{Count}");
}

/// <summary>More tokens of the running event, whose name and picture it takes.</summary>
public sealed class ExtraEventTokensLevelBoosterConfig(string id, Container container) : LevelBoosterConfig(id, EGameBoosterType.ExtraEventTokens, "reward-token")
{
    /// <summary>
    /// The picture from the constructor is used when the event has no visual config or its config
    /// has no currency icon.
    /// </summary>
    public override Sprite? Icon => container.Resolve<EventVisualController>().GetVisualConfig(EventName)?.CurrencyIcon ?? base.Icon;

    // Asked for late: the catalogue is made at the start, and most players never meet this booster.
    EventStorageData? Event => container.Resolve<EventsModuleDataProvider>().GetRunningCurrencyEvent();
    string EventName => Event?.EventName ?? "";
    /// <summary>
    /// The name service is asked only while there is an event to ask about; otherwise the title is
    /// made with an empty token name.
    /// </summary>
    string TokenName => EventName == "" ? "" : container.Resolve<EventTokenNameProvider>().GetTokenName(EventName);

    /// <summary>Who has collected all, or comes too late, has no use for more.</summary>
    public override bool CanActivateOnLevel(BaseLevelData levelData, ELevelMode levelMode) =>
        levelMode == ELevelMode.Endless && Event is { IsAllCurrencyCollected: false };

    public override string GetTitle() => Terms.Translate(NameKey, $"+{Count}", TokenName);
}

public sealed class BoostersRemoteConfig : RemoteConfig
{
    /// <summary>
    /// 3 holds unless the remote settings supply another number under this key.
    /// </summary>
    [RemoteIntFieldGrowthbook("extra_rw_hint_booster_count")] int m_extraRwHintCount = 3;

    public int ExtraRwHintCount => m_extraRwHintCount;
}

/// <summary>
/// Reads the parameters of a level's lock tag; a level without that tag has no locks of any kind.
/// </summary>
static class LockTags
{
    /// <summary>Whether a level asks for locks of a kind: by their number, or at places of their own.</summary>
    public static bool HasLocks(this BaseLevelData level, string countParameter, Func<int, bool> isWantedStrength)
    {
        if (level.GetTagParameters(LevelTags.Lock) is not { } tag) return false;
        // A positive number settles it. Only if it is missing, unreadable or not above 0 are the
        // locks with places of their own looked through.
        if (int.TryParse(tag.GetValueOrDefault(countParameter), out var count) && count > 0) return true;
        // The second group of each match is read as the lock's strength and put to the caller's
        // test; one that is not a whole number is passed over. A single fitting lock is enough.
        return BlockerStaticProvider.LockerPattern.Matches(tag.GetValueOrDefault("set", ""))
            .Any(match => int.TryParse(match.Groups[2].ValueSpan, out var strength) && isWantedStrength(strength));
    }
}
