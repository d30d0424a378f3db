/*
 * Turns a step into a custom analytics event: start and completion differ only in the event name,
 * and Send builds the same five fields for both.
 */
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Features.Tutorials;

public sealed class GameplayTutorialAnalytics(IAnalytics analytics)
{
    public void SendStartStepEvent(GameplayTutorialStep step) => Send(TutorialStepEventAnalytics.StartStepEvent, step);

    public void SendTutorialCompleteStep(GameplayTutorialStep step) => Send(TutorialStepEventAnalytics.CompleteStepEvent, step);

    void Send(string eventName, GameplayTutorialStep step) => analytics.CustomEvent(eventName, new()
    {
        ["step_name"] = step.TutorialName,
        ["type"] = "FTUE",
        ["details"] = step.Details,
        ["step_number"] = step.Step,
        ["tutorial_version"] = "2.0",
    });
}
