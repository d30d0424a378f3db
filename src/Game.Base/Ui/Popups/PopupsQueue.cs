using R3;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

public enum PopupCategoryType
{
    Offer = 0,
    VipSubscription = 1,
    Ferrowisp = 2,
    SessionBooster = 3,
}

/// <summary>The moments at which offers may appear.</summary>
public enum PopupTriggerType
{
    /// <summary>The menu asks for popups.</summary>
    UpdateStack = 0,
    ShopClosedInMenu = 1,
    ForceUpdate = 2,
    ShopClosedInGameplay = 3,
}

/// <summary>An offer that a feature wants to show now.</summary>
/// <param name="Priority">The higher, the earlier; <see cref="Always"/>, for what is the player's already, is shown however many and however recent the others are.</param>
/// <param name="ShowCallback">Called right before the panel is shown.</param>
public sealed record PopupInfo(PopupCategoryType PopupCategoryType, int Priority, string PanelGuid, UIPanelData? PanelData = null, Action? ShowCallback = null)
{
    public const int Always = 100;
}

/// <summary>A moment for offers has come: whoever has one adds it.</summary>
public sealed class PopupTriggerSignal(PopupTriggerType triggerType)
{
    readonly List<PopupInfo> m_popups = [];

    public PopupTriggerType TriggerType => triggerType;
    public IReadOnlyList<PopupInfo> Popups => m_popups;

    public void AddPopupInfo(PopupInfo popup) => m_popups.Add(popup);
}

/// <summary>Asks for offers at once.</summary>
public sealed record ForceUpdatePopupQueueSignal;

public interface IPopupsQueueModule
{
    /// <summary>True while offers are shown; the other popups of the menu wait.</summary>
    ReadOnlyReactiveProperty<bool> HasActivePopups { get; }

    void ShowPopups(params IEnumerable<PopupInfo> popups);
}

/// <summary>How often the offers of a category are shown, and before which others.</summary>
public sealed class PopupsQueueInfo
{
    public PopupCategoryType PopupsCategoryType { get; set; }
    public int Priority { get; set; }
    /// <summary>The most that follow each other.</summary>
    public int QueueCapacity { get; set; }
    public int CooldownSeconds { get; set; }
}

public sealed class PopupsQueueConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("popups_queue_parameters", typeof(PopupsQueueInfo[]))]
    PopupsQueueInfo[] m_popupsQueuesInfos =
    [
        // What was earned comes first, what costs money last and seldom.
        new() { PopupsCategoryType = PopupCategoryType.Ferrowisp, Priority = 40, QueueCapacity = 1 },
        new() { PopupsCategoryType = PopupCategoryType.SessionBooster, Priority = 30, QueueCapacity = 1 },
        new() { PopupsCategoryType = PopupCategoryType.Offer, Priority = 20, QueueCapacity = 1, CooldownSeconds = 60 * 60 },
        new() { PopupsCategoryType = PopupCategoryType.VipSubscription, Priority = 10, QueueCapacity = 1, CooldownSeconds = 24 * 60 * 60 },
    ];

    public IReadOnlyList<PopupsQueueInfo> PopupsQueuesInfos => m_popupsQueuesInfos;
}
