using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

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

public sealed class FailCurrencyItemWidget : UiComponent
{
    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Glyphora m_currencyCountText = null!, m_noteText = null!;
    [Wired] internal EventsPaletteBindersContainer m_chestBinders = null!;
    internal string m_currencyTextFormat = "+{0}", m_noteKey = "event.at_stake";

    [Inject] EventVisualController VisualController { get; set; } = null!;

    public void ShowWidget(string eventName, int count)
    {
        m_currencyCountText.SetText(Terms.Translate(m_currencyTextFormat, count));
        m_noteText.SetText(Terms.Translate(m_noteKey));
        if (VisualController.GetVisualConfig(eventName) is { } visual) (m_iconImage.Sprite, m_currencyCountText.Color) = (visual.CurrencyIcon, visual.TextColor);
        m_chestBinders.InitializeFor(eventName);
    }

    public void ShowPack(RewardData pack)
    {
        m_currencyCountText.SetText(Terms.Translate(m_currencyTextFormat, 1));
        m_iconImage.Sprite = pack.GetPackIcon();
    }
}

sealed class FailCurrencyItemTemplate : Template<FailCurrencyItemWidget>
{
    protected override Node Build(FailCurrencyItemWidget item) => new("AtStake", rect: UiRect.Box(520, 120))
    {
        item,
        (item.m_chestBinders = new()),
        new Shape { Color = Kit.Paper, Corners = Corners.Round, RaycastTarget = false },
        EventKit.Token(UiRect.Box(80, 80, 28, anchor: Anchor.Left), out item.m_iconImage),
        Kit.Text("", 52, out item.m_currencyCountText, FontWeight.ExtraBold, rect: UiRect.Box(110, 80, 112, anchor: Anchor.Left)).OneLine(),
        Kit.Text("event.at_stake", 36, out item.m_noteText, color: Kit.SoftInk, rect: UiRect.Fill(left: 226, right: 30)).OneLine(),
    };
}
