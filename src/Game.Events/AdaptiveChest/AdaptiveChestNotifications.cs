using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>Announces the next adaptive chest, and the next run of one, with the words of the style that it wears.</summary>
sealed class AdaptiveChestNotificationsCreator(CustomNotificationManager manager, EventsReskinFilesProvider files, AdaptiveChestRemoteConfig config)
    : IEventReskinDataCreator
{
    const string EventName = EventsConstants.EventsNames.AdaptiveChest;

    /// <summary>A file that can't be read costs the reminders, not the event.</summary>
    public void CreateData(EventStyle style) => Log.Try(() =>
    {
        if (!config.AdaptiveChestEnabled || files.GetDataFile(style, names => names.NotificationFileName) is not { } path) return;
        if (JsonConvert.DeserializeObject<RegularEventNotificationJsonData>(File.ReadAllText(path)) is { } texts)
            Register(manager, texts.Title, texts.SubTitle, style.StyleId);
    });

    /// <param name="styleId">Empty for runs without a style.</param>
    public static void Register(CustomNotificationManager manager, string title, string subTitle, string styleId)
    {
        Add("notification_adaptive_chest_start", 80, new EventStartedFireTime(EventName), new HasEventToStart(EventName));
        Add("notification_adaptive_chest_restart", 50, new AdaptiveChestEventRestartedFireTime(), new HasAdaptiveChestToRestartCondition());

        void Add(string id, int priority, FireTimeData time, NotificationCondition isDue) => manager.AddNotificationConfig(
            new(id, title, subTitle, time, new EventNotStartedCondition(EventName), isDue, new AdaptiveChestEventWithSimilarSkinCondition(styleId)) { Priority = priority });
    }
}

/// <summary>The same for chests without a style, in the game's own words.</summary>
sealed class AdaptiveChestPlainNotifications(CustomNotificationManager manager, AdaptiveChestRemoteConfig config) : IPreLoadInit
{
    public int Order => 0;

    public void PostLoadInit()
    {
        if (config.AdaptiveChestEnabled) AdaptiveChestNotificationsCreator.Register(manager, "adaptive_chest.title", "adaptive_chest.reminder", styleId: "");
    }
}

public sealed class AdaptiveChestEventRestartedFireTime : ShiftFireTimeData
{
    [Inject] AdaptiveChestEventProvider Provider { get; set; } = null!;

    protected override DateTime? Target => ToLocal(Provider.GetRestartDateTime());
}

public sealed class HasAdaptiveChestToRestartCondition : NotificationCondition
{
    [Inject] IFirstUserEventController FirstEvent { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstStream { get; set; } = null!;
    [Inject] AdaptiveChestEventProvider Provider { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        !FirstEvent.IsFirstEventStarted() && !FirstStream.IsActiveAndEnabled() && Provider.IsWaitingForRestart;
}

/// <summary>The chain that goes on, or else the next, has this style, whose files are here.</summary>
/// <param name="styleId">Empty for none.</param>
public sealed class AdaptiveChestEventWithSimilarSkinCondition(string styleId) : BaseEventNotificationCondition(EventsConstants.EventsNames.AdaptiveChest)
{
    [Inject] AdaptiveChestEventProvider Provider { get; set; } = null!;
    [Inject] EventsReskinFilesProvider Files { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        (Provider.IsWaitingForRestart ? Provider.FirstRun : NextRun) is { } run && (run.StyleId ?? "").Trim() == styleId
        && (styleId == "" || Files.IsResourcesExist(new(EventName, styleId)));
}
