/*
 * Shows how far the player is along all stages and gives out the gift of each stage that is
 * solved. Initialization builds one marker per configured stage and subscribes to the model's
 * EventStageCompleted. When that fires, the gift is granted and reported first, then the bar and
 * the marker are animated, and at last the gift is presented. The model has moved on to the next
 * index by then, so the solved stage is found at the index minus one.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The strip of all stages, with the gifts on the way and the chest at its end. It hands over the gift of a stage that is solved.</summary>
public sealed class WordsExcavationStagesController : UIWidget
{
    const float FillTime = 0.5f;

    [Wired] internal Slider m_progress = null!;
    [Wired] internal Node m_content = null!;

    readonly List<WordsExcavationStageItem> m_stages = [];
    CancellationTokenSource m_end = new();

    [Inject] WordsExcavationDataModel Model { get; set; } = null!;
    [Inject] WordsExcavationSettingsRemoteDataProvider Settings { get; set; } = null!;
    [Inject] WordsExcavationRewardsProvider Rewards { get; set; } = null!;
    [Inject] WordsExcavationLocalDataProvider LocalData { get; set; } = null!;
    [Inject] RewardApplyBehaviourFactory Behaviours { get; set; } = null!;
    [Inject] GetItemAnalyticsService Analytics { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    /// <summary>
    /// The Max avoids a division by zero on an empty strip. With 3 of 12 stages solved it gives
    /// 0.25, which is where Build puts the third marker.
    /// </summary>
    float Share => Math.Clamp((float)Model.CurrentStageIndex / Math.Max(m_stages.Count, 1), 0, 1);

    internal Node Build(UiRect rect) => new("Stages", rect: rect)
    {
        this,
        Kit.Progress(UiRect.Row(26, anchor: 0.5f), out m_progress),
        (m_content = new("Items", rect: UiRect.Fill(left: 13, right: 13))),
    };

    protected override void InternalInitialization()
    {
        // Missing settings count as no stages, which leaves the strip empty.
        var count = Settings.GetStagesData()?.StagesData.Count ?? 0;
        for (var i = 0; i < count; i++)
        {
            var item = new WordsExcavationStageItem();
            m_content.Add(item.Build((i + 1f) / count));
            // The order decides: the last stage is a chest whatever its progress, and a solved
            // stage shows a check even if it had a gift. With 5 stages and index 2, the markers 1
            // and 2 are checked, 3 and 4 show a gift or their number, and 5 is the chest.
            if (i == count - 1) item.SetChestState();
            else if (i < Model.CurrentStageIndex) item.SetCompletedState();
            else if (Rewards.GetRewardsForStage(i).Count > 0) item.SetGiftState();
            else item.SetStageNumberState(i + 1);
            m_stages.Add(item);
        }
        (m_progress.Value, m_end) = (Share, new());
        // The source was renewed just before, because deinitialization cancels it and a cancelled
        // token would stop the animations of the next showing.
        LifeTimeDisposables.Add(Model.EventStageCompleted.Subscribe(_ => OnStageCompleted(m_end.Token).Forget()));
    }

    /// <summary>
    /// Stops the waiting for animations and for the gift screen, but not the grant, which is done
    /// before the first await.
    /// </summary>
    protected override void InternalDeinitialization() => m_end.Cancel();

    /// <summary>The gift is the player's with the stage: closing the game before it is opened loses nothing.</summary>
    async Task OnStageCompleted(CancellationToken token)
    {
        // After the first stage the index is 1: the gift is read at 0, while the analytics name
        // ends in 1, counted from one.
        var gift = Rewards.GetRewardsForStage(Model.CurrentStageIndex - 1);
        gift.ForEach(Behaviours.Grant);
        Analytics.SendGetItemAnalyticsEvent(gift, "free", $"word_excavation_stage_{Model.CurrentStageIndex}", "");

        // Input is blocked only for the animation; the gift screen comes after it and needs the
        // player's taps.
        await Blocker.BlockDuring(PlayProgress(hasGift: gift.Count > 0, token));
        using var presenter = Container.Create<WordsExcavationGiftsPresenter>();
        await presenter.Present(gift, token);
    }

    async Task PlayProgress(bool hasGift, CancellationToken token)
    {
        // The bar starts after 1.53 - 0.5 = 1.03 seconds, so it arrives just as the marker turns
        // into a check.
        var filling = m_progress.ValueTo(Share, FillTime).SetDelay(WordsExcavationStageItem.BounceDelay - FillTime).SetEase(TweenEase.OutCubic);
        await Task.WhenAll(filling.WaitAsync(token), m_stages[Model.CurrentStageIndex - 1].PlayCompleteStageAnimation(token));
        if (hasGift) await Wait.Seconds(LocalData.Data.ApplyStageRewardAnimationDelay, token);
    }
}
