using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

/// <summary>
/// Shows offers at certain moments: category by category, each popup after the one before has gone. What a category, or the way to the next
/// level, has no room for is dropped. Offers that come meanwhile take their places among those that are left.
/// </summary>
public sealed class PopupsQueueModule(
    UIManager uiManager, PopupsQueueConfig config, PopupsQueueDataModel storage, IPopupAllowance allowance, PopupStackProvider stack, SignalBus signals)
    : IPopupsQueueModule, IPopupStackObserver, IInitializable, ILateDisposable
{
    readonly ReactiveProperty<bool> m_hasActivePopups = new();
    readonly List<PopupInfo> m_waiting = [];

    [Inject(Optional = true)] IPopupStackObservable? StackObservable { get; set; }

    public ReadOnlyReactiveProperty<bool> HasActivePopups => m_hasActivePopups;

    /// <summary>Offers come before the other popups of the menu, if there is room for them: that is known when all others have spoken.</summary>
    public int StackPriority => -10;

    public void Initialize()
    {
        StackObservable?.AddObserver(this);
        signals.Subscribe<ShopClosedSignal>(OnShopClosed);
        signals.Subscribe<ForceUpdatePopupQueueSignal>(OnForced);
    }

    public void LateDispose() => StackObservable?.RemoveObserver(this);

    public Task UpdatePopupStack()
    {
        Trigger(PopupTriggerType.UpdateStack);
        return Task.CompletedTask;
    }

    public void ShowPopups(params IEnumerable<PopupInfo> popups)
    {
        m_waiting.AddRange(popups);
        if (m_waiting.Count > 0 && !m_hasActivePopups.Value) Run().Forget();
    }

    void OnShopClosed(ShopClosedSignal signal) => Trigger(signal.FromMenu ? PopupTriggerType.ShopClosedInMenu : PopupTriggerType.ShopClosedInGameplay);

    void OnForced()
    {
        // The player has just bought something, and waits for it.
        stack.HasDisturbed = false;
        Trigger(PopupTriggerType.ForceUpdate);
    }

    void Trigger(PopupTriggerType type)
    {
        var signal = new PopupTriggerSignal(type);
        signals.Fire(signal);
        ShowPopups(signal.Popups);
    }

    async Task Run()
    {
        m_hasActivePopups.Value = true;
        var categories = new Dictionary<PopupCategoryType, Category?>();
        while (!stack.HasDisturbed && TakeNext(categories) is { } popup)
        {
            allowance.Spend();
            try
            {
                popup.ShowCallback?.Invoke();
            }
            catch (Exception e)
            {
                Log.Exception(e, popup);
            }
            storage.UpdateLastPopupShowingTime(popup.PopupCategoryType);
            if (await uiManager.ShowUnasked(popup.PanelGuid, popup.PanelData, stack) is { } panel) await Wait.Until(() => panel.IsDestroyed);
        }
        m_waiting.Clear();
        m_hasActivePopups.Value = false;
    }

    PopupInfo? TakeNext(Dictionary<PopupCategoryType, Category?> categories)
    {
        var isFull = !allowance.HasRoomForOffer;
        foreach (var group in m_waiting.GroupBy(popup => popup.PopupCategoryType)
            .OrderByDescending(group => GetCategory(group.Key)?.Info.Priority).ThenBy(group => GetCategory(group.Key)?.Number).ToArray())
        {
            if (GetCategory(group.Key) is not { } category) continue;
            var popup = group.MaxBy(popup => (popup.Priority == PopupInfo.Always, popup.Priority))!;
            if (popup.Priority != PopupInfo.Always && (isFull || category.Shown >= category.Info.QueueCapacity || !category.IsCooledDown)) continue;
            category.Shown++;
            m_waiting.Remove(popup);
            return popup;
        }
        return null;

        Category? GetCategory(PopupCategoryType type)
        {
            if (categories.TryGetValue(type, out var category)) return category;
            if (config.PopupsQueuesInfos.FirstOrDefault(info => info.PopupsCategoryType == type) is { } info)
                category = new(info, categories.Count, storage.IsCooldownExpired(type, info.CooldownSeconds));
            else
                Log.Error($"No config for offers queue type '{type}'");
            return categories[type] = category;
        }
    }

    /// <summary>What a category has shown since offers began to appear.</summary>
    /// <param name="number">Of two that are equally important, the one that came first goes on.</param>
    sealed class Category(PopupsQueueInfo info, int number, bool isCooledDown)
    {
        public PopupsQueueInfo Info => info;
        public int Number => number;
        public bool IsCooledDown => isCooledDown;
        public int Shown { get; set; }
    }
}
