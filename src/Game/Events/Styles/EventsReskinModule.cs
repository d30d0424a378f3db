/*
 * Keeps event styles on the device and puts them to use. LoadSkins, asked for again when the game
 * regains focus, passes the styles to preload to TryLoadResourcesForEvent, which downloads a style
 * unless its folder exists and hands it to Initialize for its words, reminders and, once the event
 * has begun, its palette. ClearSkins, TryRemoveSkin and the end of an event take styles away. The
 * collections, keyed by style or event, remember what is downloading, waiting or already made, so
 * that calls can repeat without doubling the work.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events;

public sealed class EventsReskinModule(
    EventsReskinConfig config, EventsReskinProvider provider, EventsReskinFilesProvider files, EventsReskinFactory factory,
    EventsReskinLocalizationCreator localizationCreator, EventsReskinStyleCreator styleCreator, PellorPaletteVisualConfigsContainer palettes,
    EventScheduleRemoteConfig schedule, IEventModule eventModule, EventsModuleDataProvider events, RestartableEventDataProvider restartable,
    IEventFirstStreamModule firstStream, IAppLifecycleEvents lifecycle, SignalBus signals, GameTime time) : IEventsReskinModule, IPreLoadInit, ILateDisposable
{
    readonly Dictionary<EventStyle, CancellationTokenSource> m_downloads = [];
    readonly HashSet<EventStyle> m_waiting = [], m_withReminders = [], m_withPalette = [];

    /// <summary>The styles whose words are in use, by their events.</summary>
    readonly Dictionary<string, EventStyle> m_speaking = [];
    bool m_loadingStarted;

    public int Order => -100;

    public void PostLoadInit()
    {
        schedule.ValidateConfig();
        lifecycle.ApplicationFocus += OnFocus;
        signals.Subscribe<EventFinishedSignal>(OnEventFinished);
    }

    public void LateDispose()
    {
        lifecycle.ApplicationFocus -= OnFocus;
        // Cancelling may run the finally of Download at once, which removes its entry from this
        // dictionary, so the loop goes over a copy.
        foreach (var download in m_downloads.Values.ToArray()) download.Cancel();
    }

    public async Task LoadSkins(bool consistently)
    {
        // Keeps a return to the game from starting a second pass while a consecutive one still
        // awaits its downloads.
        if (m_loadingStarted) return;
        m_loadingStarted = true;
        try
        {
            foreach (var entry in provider.GetEventsToPreload().OrderBy(entry => entry.GetParsedStartTime()).ToArray())
            {
                var loading = TryLoadResourcesForEvent(EventStyle.Of(entry));
                loading.Forget();
                // One that can't be used keeps no other waiting.
                if (consistently) await Task.WhenAny(loading);
            }
        }
        finally
        {
            m_loadingStarted = false;
        }
    }

    public void LoadSkinForEvent(string eventName, string styleId) => TryLoadResourcesForEvent(new(eventName, styleId)).Forget();

    public void ClearSkins()
    {
        foreach (var style in provider.GetAllExpiredEvents().Select(EventStyle.Of).Distinct()) TryRemoveSkin(style.EventName, style.StyleId);
        var live = schedule.GetScheduleDataList().Where(entry => !EventStyle.Of(entry).IsNone && entry.GetParsedEndTime() > time.UtcNow);
        // Compares what lies on the device with the calendar, so it also removes styles whose
        // entries are gone. A folder left under the temporary name counts as a style here and goes
        // too.
        foreach (var style in files.GetLoadedStyles().Except(live.Concat(provider.GetEventsToPreload()).Select(EventStyle.Of))) files.ClearStyleFiles(style);
    }

    public void TryRemoveSkin(string eventName, string styleId)
    {
        var style = new EventStyle(eventName, styleId);
        // Two runs may share a style: when one ends and the other is among those to preload, files
        // and palette stay.
        if (style.IsNone || provider.GetEventsToPreload().Select(EventStyle.Of).Contains(style)) return;
        m_downloads.GetValueOrDefault(style)?.Cancel();
        files.ClearStyleFiles(style);
        palettes.RemoveConfig(style.VisualConfigId);
        // Otherwise Initialize would take the palette as made if the style came back, and skip it.
        m_withPalette.Remove(style);
    }

    async Task TryLoadResourcesForEvent(EventStyle style)
    {
        // A run without a style still has to drop the words of the run before it.
        if (style.IsNone) UpdateWords(style.EventName);
        if (style.IsNone || m_downloads.ContainsKey(style)) return;
        // A folder on the device is enough, even for an event that has no loader. Without a
        // folder, Initialize runs only after a successful download.
        if (files.IsResourcesExist(style) || factory.GetLoaderById(style.EventName) is { } loader && await Download(style, loader)) Initialize(style);
    }

    async Task<bool> Download(EventStyle style, DefaultEventStyleLoader loader)
    {
        // Entered before the first await, so that a second call for the same style finds it and
        // returns.
        var token = (m_downloads[style] = new()).Token;
        try
        {
            // A style that was cancelled while it was being unpacked must not be initialized, nor
            // is it tried again.
            if (await loader.Load(style, token)) return !token.IsCancellationRequested;
            TryAgainLater(style).Forget();
            return false;
        }
        finally
        {
            m_downloads.Remove(style);
        }
    }

    async Task TryAgainLater(EventStyle style)
    {
        // Each return to the game has tried, too.
        if (!m_waiting.Add(style)) return;
        // The setting is in minutes: its default of 1 waits 60 seconds. The style leaves m_waiting
        // before the new attempt, so that another failure can queue the next one.
        await Wait.Seconds(config.LocalConfig.ReloadResourcesCooldownMinutes * 60);
        m_waiting.Remove(style);
        if (provider.GetEventsToPreload().Select(EventStyle.Of).Contains(style)) await TryLoadResourcesForEvent(style);
    }

    /// <summary>Its pictures take memory, and so wait until the event begins.</summary>
    void Initialize(EventStyle style)
    {
        UpdateWords(style.EventName);
        if (m_withReminders.Add(style)) factory.GetNotificationCreator(style.EventName)?.CreateData(style);
        // Before the start only words and reminders are made. A later focus or LoadSkinForEvent
        // finds the folder, comes here again and makes the palette.
        if (m_withPalette.Contains(style) || !HasStarted(style.EventName)) return;
        styleCreator.CreateData(style);
        // Marked only after the palette was made, so an exception leaves it to the next attempt.
        // The signal comes last because its listeners look the palette up.
        m_withPalette.Add(style);
        signals.TryFire(new EventStyleHasBeenLoadedSignal(style.EventName, style.StyleId));
    }

    /// <summary>Two runs of an event may wear different styles, or none, but have the same terms.</summary>
    void UpdateWords(string eventName)
    {
        var style = FindWorn(eventName);
        if (m_speaking.TryGetValue(eventName, out var speaking) && speaking == style) return;
        // The old words go even if the new style isn't on the device yet; Initialize calls this
        // again once it is.
        if (m_speaking.Remove(eventName)) Terms.TakeBack(eventName);
        if (style.IsNone || !files.IsResourcesExist(style)) return;
        localizationCreator.CreateData(style);
        m_speaking[eventName] = style;
    }

    /// <summary>What the present run of an event wears; between two, the next, which is announced. New players' events are not in the calendar.</summary>
    EventStyle FindWorn(string eventName)
    {
        // The calendar's style comes first; a run that is not in it brings its own.
        if ((events.GetEventByName(eventName) ?? events.GetEventToStartByName(eventName)) is { } run)
            return new(eventName, schedule.GetEventById(run.EventId)?.StyleId ?? run.StyleId);
        if (!eventModule.IsEventsAvailable() || firstStream.IsActiveAndEnabled()) return default;
        var next = restartable.CanRestartEvent(eventName)
            ? schedule.GetScheduleDataList().FirstOrDefault(entry => entry.EventName == eventName && entry.IsOnScheduleAt(time.UtcNow))
            : events.FindNextRun(eventName);
        return next is null ? default : EventStyle.Of(next);
    }

    bool HasStarted(string eventName) => events.IsEventStartedByName(eventName) || events.GetEventToStartByName(eventName) is not null
        || restartable.CanRestartEvent(eventName) || eventModule.GetActiveEventScheduleDataList().Exists(entry => entry.EventName == eventName);

    void OnFocus(bool hasFocus)
    {
        if (hasFocus) LoadSkins(consistently: true).Forget();
    }

    void OnEventFinished(EventFinishedSignal signal)
    {
        // The skin goes first, so that UpdateWords then judges by the files that are left.
        if (schedule.GetEventById(signal.EventId) is { } entry) TryRemoveSkin(entry.EventName, entry.StyleId);
        UpdateWords(signal.EventName);
    }
}
