using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Utilities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The player's ink: a drop for each that they can hold. Those that come next fill up as their time nears.</summary>
public sealed class QuoteChoiceCounterWidget : UiComponent
{
    [Wired] internal Node m_container = null!, m_timerRoot = null!, m_fullRoot = null!;

    readonly List<Image> m_spawnedItems = [];
    readonly CompositeDisposable m_disposables = [];

    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;
    [Inject] QuoteChoiceInkRefillProcessor Ink { get; set; } = null!;
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    public bool CanSpendValue => Provider.GetCurrentInkCount() > 0;

    public void Initialize()
    {
        while (m_spawnedItems.Count < Provider.GetMaxInkCount())
        {
            m_container.Add(QuoteChoiceKit.Drop(UiRect.Box(64, 64), out var fill));
            m_spawnedItems.Add(fill);
        }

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
        if (m_spawnedItems.ElementAtOrDefault(Provider.GetCurrentInkCount()) is not { } spent) return Task.CompletedTask;

        // The drop falls into the reels.
        var drop = Kit.Icon("drop", UiRect.Fill(), Kit.Plum);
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
            drop.FillAmount = index < count ? 1 : index < count + coming ? Ink.RefillValue.CurrentValue : 0;
        }

        m_fullRoot.ActiveSelf = count >= m_spawnedItems.Count;
        m_timerRoot.ActiveSelf = !m_fullRoot.ActiveSelf;
    }
}

/// <summary>Tells, while it is seen, when the next ink comes.</summary>
public sealed class QuoteChoiceInkTimerWidget : UiComponent
{
    [Wired] internal Glyphora m_timerText = null!;
    internal Image? m_fillImage;

    IDisposable? m_subscription;

    [Inject] QuoteChoiceInkRefillProcessor? Ink { get; set; }

    protected override void OnEnabled() => m_subscription = Ink?.RefillTimerValue.Subscribe(left =>
    {
        m_timerText.SetTimerText(left);
        m_fillImage?.FillAmount = Ink.RefillValue.CurrentValue;
    });

    protected override void OnDisabled() => m_subscription?.Dispose();
}

/// <summary>Stands in place of the play button while there is no ink: the wait, or a video that ends it.</summary>
public sealed class QuoteChoiceRewardedRefillWidget : UiComponent
{
    [Wired] internal UIButtonWidget m_getExtraInkButton = null!;
    [Wired] internal Node m_refillTimerRoot = null!;

    bool m_rwRequested;

    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;

    public void Show()
    {
        var canSkip = Provider.IsQuoteChargeSkipAvailable;
        (m_getExtraInkButton.Node.ActiveSelf, m_refillTimerRoot.ActiveSelf) = (canSkip, !canSkip);
        m_getExtraInkButton.SetText($"+{Provider.GetInkCountToRefill()}");
        Node.PopIn();
        if (!canSkip || m_rwRequested) return;

        m_rwRequested = true;
        Analytics.SendRewardedRequestEvent(
            new Dictionary<string, object?> { ["placement"] = QuoteChoiceConstants.SkipTimer, ["reward_type"] = QuoteChoiceConstants.SkipTimer });
    }
}
