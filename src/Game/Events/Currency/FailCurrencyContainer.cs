using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events;

/// <summary>Shows what of the events a player loses with a level. Where nothing is lost, it takes no room.</summary>
public sealed class FailCurrencyContainer : UiComponent
{
    internal ITemplate<FailCurrencyItemWidget> m_itemTemplate = Template.Of<FailCurrencyItemTemplate>();

    /// <summary>Stands for the life that goes with the level.</summary>
    internal Node? m_heartsRoot;

    readonly List<FailCurrencyItemWidget> m_spawnedItems = [];

    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] EventCategories Categories { get; set; } = null!;
    [Inject] EventCurrencyController Currency { get; set; } = null!;
    [Inject] EnergyController Energy { get; set; } = null!;
    [Inject(Optional = true)] IAlbumReviveCurrencyProvider? AlbumRewards { get; set; }
    [Inject] Container Container { get; set; } = null!;

    public bool HasActiveItems => m_spawnedItems.Count > 0;

    public void ShowWidget(string levelId)
    {
        HideWidget();
        m_heartsRoot?.ActiveSelf = !Energy.IsInfinityLife;
        foreach (var data in Events.GetCurrentEvents())
        {
            if (GetCountAtStake(data, levelId) is not { } count) continue;
            var item = SpawnItem();
            // Levels are paid for with these: what goes is told as a loss.
            if (Events.GetEventCategory(data.EventName) == EEventCategory.ThematicForCurrency) (item.m_currencyTextFormat, item.m_noteKey) = ("-{0}", "event.lost");
            item.ShowWidget(data.EventName, count);
        }
        if (AlbumRewards?.GetCurrentLevelReward() is { } pack) SpawnItem().ShowPack(pack);
        Node.ActiveSelf = HasActiveItems || m_heartsRoot is { ActiveSelf: true };
    }

    public void HideWidget()
    {
        foreach (var item in m_spawnedItems) item.Node.Destroy();
        m_spawnedItems.Clear();
    }

    FailCurrencyItemWidget SpawnItem()
    {
        m_spawnedItems.Add(Container.Instantiate(m_itemTemplate, Node));
        return m_spawnedItems[^1];
    }

    int? GetCountAtStake(EventStorageData data, string levelId) => Categories[Events.GetEventCategory(data.EventName)].AtStake is { } atStake
        ? atStake(Container)
        : Currency.GetClaimedCurrency(data.EventName, levelId) is > 0 and var claimed ? claimed : null;
}
