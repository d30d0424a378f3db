/*
 * Presents the gift of a solved stage on a screen derived from the welcome pack.
 * WordsExcavationStagesController has granted and reported the rewards before it creates the
 * presenter, so both steps are replaced here and only the showing is left.
 */
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Shows the gift of a stage, which has been given and reported by then.</summary>
public sealed class WordsExcavationGiftsPresenter(UIManager uiManager, GetItemAnalyticsService analytics, VibrationController vibration, WordsExcavationLocalDataProvider localData)
    : WelcomePackRewardPresenter<WordsExcavationGiftPanel>(uiManager, analytics)
{
    /// <summary>
    /// Empty on purpose of the order above: sending here would report the same gift twice.
    /// </summary>
    protected override void SendAnalytics(IReadOnlyList<RewardData> rewards) { }

    protected override Task PlayOpenAnimation(WordsExcavationGiftPanel view, IReadOnlyList<RewardData> rewards, CancellationToken token)
    {
        vibration.PlayCustomVibration(localData.Data.OpenGiftHapticPattern);
        return base.PlayOpenAnimation(view, rewards, token);
    }
}

public sealed class WordsExcavationGiftPanel : WelcomePackPanel
{
    /// <summary>
    /// Marks the rewards as granted and doesn't grant them, or the player would get the gift a
    /// second time.
    /// </summary>
    protected override void Give(RewardWidget rewards) => rewards.MarkGranted();
}

sealed class WordsExcavationGiftPanelTemplate() : WelcomePackTemplate<WordsExcavationGiftPanel>("dig.gift");
