using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>
/// Between two levels players meet one thing that they have not asked for, and two when there has been none for weeks: a popup of the menu, an offer,
/// a question, a notice or a lesson. A lesson that comes with the next level has its place kept, and so have those who claim one.
/// </summary>
public sealed class PopupAllowance(
    LevelConfigController levels, TutorialStorageModel lessons, PreLevelBoosterTutorialChecker checker, WordCurtainStorageModel curtains, CellFogStorageModel fog,
    CipherSheetStorageModel sheets, PopupStuckStorageModel popups, EventsModuleDataProvider events, IPopupClaim[] claims, SignalBus signals, GameTime time)
    : IPopupAllowance, IInitializable
{
    /// <summary>After this long away from the menu the count begins anew, as after a start of the game.</summary>
    static readonly TimeSpan s_rest = TimeSpan.FromHours(1);

    static readonly TimeSpan s_longAbsence = TimeSpan.FromDays(14);

    static readonly (string Lesson, string Tag)[] s_mechanics =
        [(LevelLessons.Plate, LevelTags.Plate), (LevelLessons.Stickers, LevelTags.Sticker), (LevelLessons.Blots, LevelTags.Blots),
            (LevelLessons.HiddenNumbers, LevelTags.NoNumbers)];

    int m_spent;
    DateTime m_spentAt;
    bool m_hasReadNotice;

    /// <summary>Who plays only the quote of the day doesn't go on to the next level of the campaign.</summary>
    bool m_isInCampaign = true;

    /// <summary>Settled by the first question after a level: the popups that follow don't change it.</summary>
    int? m_most;

    public bool HasRoom => Spent + KeptPlaces < (m_most ??= IsLongAway ? 2 : 1);

    /// <summary>News of events go first, or a player who plays little would hear of offers only. And nobody who has just read a notice is asked for money.</summary>
    public bool HasRoomForOffer =>
        HasRoom && !m_hasReadNotice && !events.GetInvitations().Any() && !events.GetCurrentEvents().Exists(static run => run.IsEventExpired());

    int Spent => time.UtcNow - m_spentAt < s_rest ? m_spent : 0;

    int KeptPlaces => claims.Count(static claim => claim.IsClaiming) + (m_isInCampaign && IsNextLevelTeaching ? 1 : 0);

    bool IsLongAway => popups.Data.LastPopupsShowTime is var last && last != default && time.UtcNow - last >= s_longAbsence;

    bool IsNextLevelTeaching => levels.GetCurrentLevelData(ELevelMode.Endless) is { } level && level.GetCurrentLevelVariant() is { } variant
        && (checker.IsTutorialWillShow(level, ELevelMode.Endless)
            || Array.Exists(s_mechanics, mechanic => level.HasTag(mechanic.Tag) && !lessons.IsTutorialCompleted(mechanic.Lesson))
            || !lessons.IsTutorialCompleted(LevelLessons.LongWord) && variant.AlternativeLevelTextEncrypted.Values.Any(GivesLongWord)
            || level.GetTagDataList().Exists(IsNewCurtain)
            || !fog.Data.IsAnnouncerShowed && level.HasTag(LevelTags.Fog)
            || !sheets.Data.TutorialCompleted && level.HasTag(CipherSheetController.Tag));

    public void Spend() => (m_spent, m_spentAt) = (Spent + 1, time.UtcNow);

    public void Initialize()
    {
        signals.Subscribe<TutorialCompletedSignal>(_ => Spend());
        signals.Subscribe<LevelCompletedSignal>(
            signal => (m_spent, m_most, m_hasReadNotice, m_isInCampaign) = (0, null, false, signal.LevelMode == ELevelMode.Endless));
        signals.Subscribe<RewardedAdWatchedSignal>(_ => m_hasReadNotice = true);
        signals.Subscribe<InterstitialShowedSignal>(_ =>
        {
            Spend();
            m_hasReadNotice = true;
        });
    }

    bool IsNewCurtain(TagParseData tag) => tag.Tag == LevelTags.Curtain && !curtains.Data.KnownTypes.Contains(WordCurtainMechanicsGenerator.TypeOf(tag));

    /// <summary>Which mask the player gets is only known when the level begins.</summary>
    static bool GivesLongWord(string mask) => LevelVariant.RemoveTags(mask).Split(' ').Any(BaseLevelData.IsLongWord);
}
