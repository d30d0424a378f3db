/*
 * Holds the catalogue of boosters in two lists, one for those of a single level and one for those
 * that hold across levels, together with the rules for kinds of level booster. A catalogue entry
 * is found by its id and says what a booster looks like, how much it grants and which panel shows
 * it. A rule is found by booster type, and that type is the only link between the lists. All of
 * them are filled once, when the object is made; the remote settings and the container are merely
 * passed on to the entries that read them later.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Platform;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>The rules for all boosters of a kind.</summary>
/// <param name="ActivationPriority">The higher, the earlier in its level.</param>
public sealed record LevelBoosterSettings(EGameBoosterType GameBoosterType, int ActivationPriority = 0)
{
    /// <summary>It is spent when it has done its work.</summary>
    public bool Useable { get; init; }
    /// <summary>Kinds that keep this one out of a level in which they are.</summary>
    public EGameBoosterType[] Blockers { get; init; } = [];
    /// <summary>
    /// Modes that are closed to this kind; an empty list closes none. Several rules share one array
    /// for the card modes, so it must not be changed in place.
    /// </summary>
    public ELevelMode[] IgnoredLevelModes { get; init; } = [];
}

/// <summary>All boosters of the game.</summary>
public sealed class GameBoosterConfigContainer(BoostersRemoteConfig remote, Container container)
{
    static readonly Color s_warm = Color.Hex("FBEFD3"), s_rose = Color.Hex("F9E1DC"), s_lilac = Color.Hex("E9E4F4");
    /// <summary>Those in which cards are laid and nothing is typed.</summary>
    static readonly ELevelMode[] s_cardModes = [ELevelMode.SolitaireEvent, ELevelMode.SolitaireEndless];

    /// <summary>
    /// Ids must differ, as a lookup stops at the first match. The order here is not the order of
    /// activation, which follows the priorities in the settings: locks at 90 come before the open
    /// letter at 70, wherever they stand in this list. An entry without a Count grants 1, except
    /// the video hints, which read theirs from the remote settings. The open letter is "e" unless
    /// the level's language has an entry in Characters. A new type also needs a rule below if the
    /// default ones do not suit it.
    /// </summary>
    public IReadOnlyList<LevelBoosterConfig> LevelBoostersConfigList { get; } =
    [
        new("extra_mistakes", EGameBoosterType.ExtraMistakes, "booster-mistakes") { Count = 2, BackgroundColor = s_rose, Panel = typeof(ExtraMistakesBoosterActivationPanel) },
        new("highlight", EGameBoosterType.HighlightSameCiphers, "booster-twins") { Panel = typeof(HighlightBoosterActivationPanel) },
        new ScissorsLevelBoosterConfig("scissors") { Panel = typeof(ScissorsBoosterActivationPanel) },
        new("same_ciphers_hint", EGameBoosterType.VelkHint, "booster-spark") { BackgroundColor = s_lilac, Panel = typeof(HintBoosterActivationPanel) },
        new("triple_hint", EGameBoosterType.SuperHint, "booster-bolt") { Panel = typeof(HintBoosterActivationPanel) },
        new("patches", EGameBoosterType.ErrorRevealsLetter, "booster-patch") { BackgroundColor = Kit.PaleTeal, Panel = typeof(PatchesBoosterActivationPanel) },
        new("free_revive", EGameBoosterType.FreeRevive, "booster-buoy") { BackgroundColor = s_rose, Panel = typeof(FreeReviveBoosterActivationPanel) },
        new BombTimerLevelBoosterConfig("bomb_timer") { Count = 3, BackgroundColor = s_warm, CanRemoveFromLevel = false, Panel = typeof(BombTimerBoosterActivationPanel) },
        new OpenCharactersLevelBoosterConfig("open_letter", defaultLetter: "e", container)
        {
            Characters = { [SystemLanguage.Russian] = "о", [SystemLanguage.Portuguese] = "a" }, BackgroundColor = Kit.PaleTeal, CanRemoveFromLevel = false,
            Panel = typeof(RevealCharactersBoosterActivationPanel),
        },
        new RemoveDoubleLocksLevelBoosterConfig("simple_locks") { BackgroundColor = s_lilac, CanRemoveFromLevel = false, Panel = typeof(RemoveDoubleLocksBoosterActivationPanel) },
        new("random_letters", EGameBoosterType.OpenRandomLetter, "booster-dice") { Count = 3, CanRemoveFromLevel = false, Panel = typeof(OpenCharactersBoosterActivationPanel) },
        new ExtraEventTokensLevelBoosterConfig("extra_tokens", container)
        {
            Count = 4, BackgroundColor = s_lilac, CanRemoveFromLevel = false, Panel = typeof(ExtraEventTokensBoosterActivationPanel),
        },
        new ExtraRwHintLevelBoosterConfig("extra_video_hints", remote) { BackgroundColor = s_warm },
    ];

    /// <summary>
    /// An id that is also in the level list would find the level booster in a search through both.
    /// The entry here leaves AutoActivated off and names a panel, and its type has no rule in the
    /// settings below.
    /// </summary>
    public IReadOnlyList<GlobalBoosterConfig> GlobalBoostersConfigList { get; } =
    [
        new("infinite_lives", EGameBoosterType.InfinityLife, "booster-endless") { BackgroundColor = s_rose, Panel = typeof(InfinityLifeBoosterActivationPanel) },
    ];

    /// <summary>Locks are eased before letters open beside them, and numbers light up when the selection has come to rest.</summary>
    public IReadOnlyList<LevelBoosterSettings> LevelBoosterSettingsList { get; } =
    [
        new(EGameBoosterType.RemoveDoubleLockers, 90) { IgnoredLevelModes = s_cardModes },
        new(EGameBoosterType.AddBombsTimer, 80) { IgnoredLevelModes = s_cardModes },
        new(EGameBoosterType.OpenSpecificLetter, 70) { IgnoredLevelModes = s_cardModes },
        new(EGameBoosterType.OpenRandomLetter, 60) { Useable = true, IgnoredLevelModes = s_cardModes },
        new(EGameBoosterType.ExtraEventTokens, 50) { Useable = true },
        new(EGameBoosterType.ExtraMistakes, 40),
        new(EGameBoosterType.ErrorRevealsLetter, 30) { IgnoredLevelModes = s_cardModes },
        new(EGameBoosterType.FreeRevive, 20) { Useable = true },
        new(EGameBoosterType.Scissors, 10) { IgnoredLevelModes = s_cardModes },
        new(EGameBoosterType.VelkHint) { Blockers = [EGameBoosterType.SuperHint], IgnoredLevelModes = s_cardModes },
        new(EGameBoosterType.SuperHint) { Blockers = [EGameBoosterType.VelkHint], IgnoredLevelModes = s_cardModes },
        new(EGameBoosterType.ExtraRwHint) { IgnoredLevelModes = s_cardModes },
        new(EGameBoosterType.HighlightSameCiphers, -10) { IgnoredLevelModes = s_cardModes },
    ];
}
