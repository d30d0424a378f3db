/*
 * Shows the ink as a row of drops and plays the loss of one. Initialize makes the drops and
 * subscribes to the refill processor, and each signal leads to UpdateState, which reads the counts
 * afresh instead of keeping its own. DeInitialize ends the subscriptions but leaves the list
 * usable, so Initialize may follow again.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The player's ink: a drop for each that they can hold. Those that come next fill up as their time nears.</summary>
public sealed class QuoteChoiceCounterWidget : UiComponent
{
    [Wired] internal Node m_container = null!, m_timerRoot = null!, m_fullRoot = null!;

    /// <summary>
    /// The fill images in order: a drop is full when its index is below the ink count.
    /// </summary>
    readonly List<Image> m_spawnedItems = [];
    readonly CompositeDisposable m_disposables = [];

    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;
    [Inject] QuoteChoiceInkRefillProcessor Ink { get; set; } = null!;
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    public bool CanSpendValue => Provider.GetCurrentInkCount() > 0;

    public void Initialize()
    {
        // Adds only the drops that are missing, so a repeated call makes no duplicates.
        while (m_spawnedItems.Count < Provider.GetMaxInkCount())
        {
            m_container.Add(QuoteChoiceKit.Drop(UiRect.Box(64, 64), out var fill));
            m_spawnedItems.Add(fill);
        }

        // The drops must exist by now: a reactive property hands over its current value on
        // subscribing, which draws the first state.
        m_disposables.Add(Ink.RefillValue.Subscribe(_ => UpdateState()));
        m_disposables.Add(Ink.RefillCommand.Subscribe(_ => UpdateState()));
    }

    public void DeInitialize() => m_disposables.Clear();

    /// <summary>The first spin of a run costs nothing.</summary>
    public Task SpentInk(CancellationToken token)
    {
        if (!Storage.Data.IsFreeInkSpent)
        {
            Storage.Data.IsFreeInkSpent = true;
            Storage.Save();
            return Task.CompletedTask;
        }

        Ink.SpendInk(1);
        UpdateState();
        // The count after spending is the index of the drop just emptied: from 3 to 2, it is the
        // third. If there is no such drop, nothing is animated.
        if (m_spawnedItems.ElementAtOrDefault(Provider.GetCurrentInkCount()) is not { } spent) return Task.CompletedTask;

        // The drop falls into the reels.
        var drop = Kit.Icon("drop", UiRect.Fill(), Kit.Plum);
        // A copy falls, since UpdateState has already redrawn the real drop as empty.
        spent.Node.Add(drop);
        return new Sequence(this).Append(drop.Rect!.MoveYTo(-170, 0.45f).SetEase(TweenEase.InBack))
            .Insert(0.3f, drop.GetComponent<Image>()!.FadeTo(0, 0.15f)).Append(() => drop.Destroy()).WaitAsync(token);
    }

    public Task PlayLockAnimation(CancellationToken token) => Node.PunchScale(new(0.1f), 0.35f, vibrato: 4).WaitAsync(token);

    protected override void OnDestroyed() => DeInitialize();

    void UpdateState()
    {
        var (count, coming) = (Provider.GetCurrentInkCount(), Ink.GetInkCountToRefill());
        foreach (var (index, drop) in m_spawnedItems.Index())
        {
            drop.Color = index < count ? Kit.Plum : Kit.Plum.WithAlpha(0.4f);
            // With 1 ink, 1 coming and a refill value of 0.5, three drops are filled 1, 0.5 and 0.
            drop.FillAmount = index < count ? 1 : index < count + coming ? Ink.RefillValue.CurrentValue : 0;
        }

        m_fullRoot.ActiveSelf = count >= m_spawnedItems.Count;
        m_timerRoot.ActiveSelf = !m_fullRoot.ActiveSelf;
    }
}
