/*
 * Turns the model's completed stages into chapter events, numbered from one. Initialize subscribes
 * and LateDispose ends it; the event id comes from the lifetime controller.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Reports the stages as chapters.</summary>
public sealed class WordsExcavationAnalytics(IAnalytics analytics, WordsExcavationLifetimeController lifetime, WordsExcavationDataModel model)
    : IInitializable, ILateDisposable
{
    IDisposable? m_subscription;

    public void Initialize() => m_subscription = model.EventStageCompleted.Subscribe(_ =>
    {
        // The index has already moved on: after the first stage this sends chapter 1 as completed,
        // and the next line sends chapter 2 as started.
        Send("game_complete_chapter", lifetime.EventId, model.CurrentStageIndex);
        SendStartStageEvent(lifetime.EventId);
    });

    public void LateDispose() => m_subscription?.Dispose();

    public void SendStartStageEvent(string eventId) => Send("game_start_chapter", eventId, model.CurrentStageIndex + 1);

    void Send(string name, string eventId, int number) =>
        analytics.CustomEvent(name, new() { ["event_id"] = eventId, ["chapter_number"] = $"{number}" });
}
