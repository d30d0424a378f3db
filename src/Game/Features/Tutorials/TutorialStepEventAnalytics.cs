/*
 * Sends one custom event when a step begins and another when it ends. Both go through the same
 * private method, so they carry the same four fields and a start can be matched to its end. The
 * type and details are read at the moment of sending, so they must be set before the first step is
 * reported; until then they go out as empty strings.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Reports the steps of a screen that explains something by itself, as lessons report theirs.</summary>
public sealed class TutorialStepEventAnalytics : Component
{
    public const string StartStepEvent = "tutorial_start_step", CompleteStepEvent = "tutorial_complete_step";

    internal string m_tutorialType = "", m_tutorialDetails = "";

    [Inject] readonly IAnalytics m_analytics = null!;

    public void SetTutorialDetails(string details) => m_tutorialDetails = details;

    public void SendStartStepAnalytics(int stepNumber, string stepName) => Send(StartStepEvent, stepNumber, stepName);

    public void SendEndStepAnalytics(int stepNumber, string stepName) => Send(CompleteStepEvent, stepNumber, stepName);

    void Send(string eventName, int stepNumber, string stepName) => m_analytics.CustomEvent(eventName, new()
    {
        ["step_number"] = stepNumber,
        ["step_name"] = stepName,
        ["type"] = m_tutorialType,
        ["details"] = m_tutorialDetails,
    });
}
