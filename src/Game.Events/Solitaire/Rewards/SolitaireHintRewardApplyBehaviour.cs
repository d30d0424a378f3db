/*
 * Books hint rewards and then shows them arrive. Store adds the amount to the counter of the
 * running level, or to the saved event data when there is no such counter. Show lets
 * SolitaireRewardHintPanel fly the items and count up, and RefreshCounters releases the counters'
 * views. Show relies on Store having run, since it works back from a stored count that already
 * holds the reward.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Hints for the event's cards: in one of its levels they fly to their buttons, elsewhere to a counter that comes for the purpose.</summary>
public sealed class SolitaireHintRewardApplyBehaviour(UIManager uiManager, ICountersContainer countersContainer, SolitaireEventStorageModel storageModel)
    : BaseRewardApplyBehaviour
{
    /// <summary>A reward names its kind by name or by number. Null when it names none.</summary>
    public static SolitaireHintType? GetHintType(string rewardId) => Enum.TryParse<SolitaireHintType>(rewardId, out var type) && Enum.IsDefined(type) ? type : null;

    public static Sprite? GetIcon(SolitaireHintType type) => Resources.Load<Sprite>(type == SolitaireHintType.DeckUndo ? "reward-undo" : "reward-card");

    protected override bool Store(RewardData reward)
    {
        // An id that names no hint is turned down, and nothing is stored.
        if (GetHintType(reward.RewardId) is not { } type) return false;
        var count = storageModel.GetHintsCount(type) + reward.Value;
        if (GetHintCounter(type) is { } counter)
        {
            // Frozen before the value changes, so that the old number stays in view until the
            // hints land.
            counter.FreezeView(true);
            counter.SetCounterValue(count);
        }
        else
        {
            storageModel.SaveHintsModel(new(type, count));
        }
        return true;
    }

    protected override void RefreshCounters()
    {
        // Both are released, whichever of them got a reward. Outside a level there is nothing to
        // release.
        GetHintCounter(SolitaireHintType.PickFromHand)?.FreezeView(false);
        GetHintCounter(SolitaireHintType.DeckUndo)?.FreezeView(false);
    }

    /// <summary>One kind after the other: outside a level they share a counter.</summary>
    protected override async Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        // Without the panel just the flight is lost; the counts are stored by then.
        if (await uiManager.ShowPanelType<SolitaireRewardHintPanel>() is not { } panel) return;
        try
        {
            // Each item must carry an id that GetHintType knows, or taking the value throws.
            foreach (var kind in items.GroupBy(item => GetHintType(item.RewardData.RewardId)!.Value))
            {
                CollectItems(kind);
                var count = storageModel.GetHintsCount(kind.Key);
                // With 5 stored after a reward of 2, the panel counts from 3 to 5.
                await panel.ApplyReward(count - Sum(kind), count, kind.Key, GetHintCounter(kind.Key), kind.First().Tag.Position);
            }
            await panel.HideWidgets();
        }
        finally
        {
            // Also reached when a flight is cut short, so the panel does not stay behind.
            uiManager.HidePanel<SolitaireRewardHintPanel>();
        }
    }

    ICounter? GetHintCounter(SolitaireHintType type) => type == SolitaireHintType.DeckUndo
        ? Find<SolitaireDeckUndoHintController>()
        : Find<SolitaireSolveLetterFromHandHintController>();

    ICounter? Find<T>() where T : class, ICounter => countersContainer.TryGetCounter<T>(out var counter) ? counter : null;
}

public sealed class SolitaireRewardItemWidget : CurrencyRewardItemWidget
{
    protected override Sprite? FindIcon(string rewardId) =>
        SolitaireHintRewardApplyBehaviour.GetHintType(rewardId) is { } type ? SolitaireHintRewardApplyBehaviour.GetIcon(type) : null;
}
