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
        Send("game_complete_chapter", model.CurrentStageIndex);
        SendStartStageEvent();
    });

    public void LateDispose() => m_subscription?.Dispose();

    public void SendStartStageEvent() => Send("game_start_chapter", model.CurrentStageIndex + 1);

    void Send(string name, int number) => analytics.CustomEvent(name, new() { ["event_id"] = lifetime.EventId, ["chapter_number"] = $"{number}" });
}
