/*
 * Ties the event's data to its lifetime and to the language of the game. After loading, the model
 * is given the current language and then each change of it; when a run is disposed of, its data is
 * cleared. The schedule provider supplies the runs of this category and holds them back until the
 * event is unlocked.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationLifetimeController : BaseEventLifetimeController
{
    readonly SignalBus m_signals;
    readonly WordsExcavationDataModel m_model;

    public WordsExcavationLifetimeController(SignalBus signals, EventsModuleDataProvider events, GameTime time, WordsExcavationDataModel model)
        : base(signals, events, time) => (m_signals, m_model) = (signals, model);

    /// <summary>
    /// Sets no condition here; whether the event is unlocked is asked in the schedule provider
    /// below.
    /// </summary>
    protected override bool IsAvailable => true;
    protected override EEventCategory EventCategory => EEventCategory.WordsExcavation;

    /// <summary>
    /// The language is listened to from the start: the event's button, which comes later, then counts what is left. An update may have changed it, too.
    /// </summary>
    public override void PostLoadInit()
    {
        base.PostLoadInit();
        // Called once by hand, because the signal only tells of later changes.
        OnLanguageChanged();
        m_signals.Subscribe<LanguageChangedSignal>(OnLanguageChanged);
    }

    protected override void DisposeActiveEvent(string eventId)
    {
        // The base disposes of the run first, and the data is cleared after it, so that nothing of
        // this run is carried into the next.
        base.DisposeActiveEvent(eventId);
        m_model.ClearData();
    }

    void OnLanguageChanged() => m_model.SetLanguage(Terms.CurrentLanguage);
}

public sealed class WordsExcavationEventScheduleDataProvider(WordsExcavationRemoteDataProvider remoteData)
    : BaseEventScheduleDataProvider(EEventCategory.WordsExcavation)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListWordsExcavation;

    /// <summary>
    /// Both must hold: the base's own check for the entry at this time, and the unlocking, which is
    /// asked only if the first succeeds.
    /// </summary>
    protected override bool IsAvailableEvent(EventScheduleData entry, DateTime now) => base.IsAvailableEvent(entry, now) && remoteData.IsUnlocked;
}
