/*
 * Lets the player open the chest that ends the event. The caller awaits WaitForRewardCollected,
 * while the ok and close ways lead to Collect at once and the extra button does so after a watched
 * video. Collect grants the rewards, finishes the event, plays the animations and only then
 * completes the awaited task. Two fields steer this: m_isAnimated blocks further input, and
 * m_waiting tells whether somebody still waits.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The chest under the last stage. Each way out opens it; a video puts some hints into it first.</summary>
public sealed class WordsExcavationWinPanel : BaseEventFinishPanel
{
    const string ExtraRewardAdPlacement = "words_excavation_extra_reward";

    [Wired] internal UIButtonWidget m_extraRewardButton = null!;
    [Wired] internal ChestEventAnimationController m_chestEventAnimationController = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;

    /// <summary>
    /// Completed at the end of the reward animation, after the panel has closed.
    /// </summary>
    readonly TaskCompletionSource m_rewardCollected = new();
    CancellationToken m_waiting;

    /// <summary>The chest opens, or the video runs.</summary>
    bool m_isAnimated;

    [Inject] IAdsModule AdsModule { get; set; } = null!;
    [Inject] WordsExcavationRemoteDataProvider RemoteData { get; set; } = null!;
    [Inject] WordsExcavationRewardsProvider RewardsProvider { get; set; } = null!;
    [Inject] WordsExcavationLocalDataProvider LocalData { get; set; } = null!;
    [Inject] VibrationController Vibration { get; set; } = null!;

    /// <summary>Once nobody waits any more, the chest stays shut, and with it the event stays open.</summary>
    public Task WaitForRewardCollected(CancellationToken token)
    {
        // Kept for the click handlers, which only close the panel once this token is cancelled.
        // Until it is set, the default token counts as not cancelled.
        m_waiting = token;
        return m_rewardCollected.Task.WaitAsync(token);
    }

    protected override void InitializePanel()
    {
        // Without event data the count is 0, and the button for the video is hidden.
        var hints = RemoteData.GetCurrentEventData()?.WinExtraHintsCount ?? 0;
        m_extraRewardButton.Node.ActiveSelf = hints > 0;
        m_extraRewardButton.SetText(Terms.Translate("dig.extra_hints", hints));
        OnClick(m_extraRewardButton, () => CollectExtra().Forget());
        m_chestEventAnimationController.PlayCompletedAnimation();
        Vibration.PlayCustomVibration(LocalData.Data.OpenFinishGiftHapticPattern);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// The cancelled case comes first, so the panel can still be closed while m_isAnimated is set.
    /// Otherwise closing opens the chest without hints, and a click during the video or the opening
    /// is ignored.
    /// </summary>
    protected override void OnCloseClick()
    {
        if (m_waiting.IsCancellationRequested) base.OnCloseClick();
        else if (!m_isAnimated) Collect(withExtraHints: false);
    }

    async Task CollectExtra()
    {
        if (m_isAnimated) return;
        // Set before the await, so that neither a second tap nor the close button can collect
        // while the video runs.
        m_isAnimated = true;
        // With a cancelled token the right side is not evaluated, and no video starts.
        var isWatched = !m_waiting.IsCancellationRequested && await AdsModule.RewardedAdsModule.Watch(ExtraRewardAdPlacement);
        // Asked again, as the token may have been cancelled during the video; then the panel
        // closes and nothing is granted. A video that was not watched to its reward clears the
        // flag, which opens both ways again.
        if (m_waiting.IsCancellationRequested) base.OnCloseClick();
        else if (isWatched) Collect(withExtraHints: true);
        else m_isAnimated = false;
    }

    /// <summary>The rewards are the player's in the moment in which the event ends: neither can happen without the other.</summary>
    void Collect(bool withExtraHints)
    {
        // Not cleared again after this point, so the rewards can't be collected twice.
        m_isAnimated = true;
        foreach (var button in (UIButtonWidget[])[m_okButton, m_extraRewardButton, m_closeButton]) button.Retire();
        // Granted before the animations, so that an animation cut short costs the player nothing.
        m_rewardWidget.GrantUnseen(RewardsProvider.GetRewardsForWin(withExtraHints));
        FinishEvent(sendCompletedEvent: true);
        // The callbacks run in order: the chest opens, the rewards play, the panel closes. It must
        // be the base method here, because the override does nothing while m_isAnimated is set.
        // The result comes last and lets the waiting caller go on.
        m_chestEventAnimationController.PlayOpenAnimation(() => m_rewardWidget.PlayRewardAnimation(() =>
        {
            base.OnCloseClick();
            m_rewardCollected.TrySetResult();
        }));
    }
}

sealed class WordsExcavationWinPanelTemplate : Template<WordsExcavationWinPanel>
{
    /// <summary>
    /// The chest controller is built around the chain of rewards, so the widget that Collect plays
    /// sits inside the chest.
    /// </summary>
    protected override Node Build(WordsExcavationWinPanel panel) => Kit.Popup(panel,
        Kit.Title("dig.won"),
        (panel.m_chestEventAnimationController = new()).Build(RewardTemplates.Chain(UiRect.Box(0, 0), out panel.m_rewardWidget)),
        Kit.MainButton("reward.open", out _).With(out panel.m_okButton),
        Kit.SecondButton(UiRect.Box(100, 150), out _, NoticeSign.CreateWithText(48)).With(out panel.m_extraRewardButton).Priced(),
        EventKit.CloseCross(out panel.m_closeButton));
}
