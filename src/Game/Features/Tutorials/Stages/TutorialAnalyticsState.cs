/*
 * Sends one analytics event about a step of a lesson, either its start or its completion. Apply
 * takes the parameters from CreateParameters, which joins the fields of the step with the static
 * values of TutorialAnalyticsParametersProvider, so those have to be set before the step runs.
 */
using System.Globalization;
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Features.Tutorials;

public enum ETutorialAnalyticsStateType
{
    StartStep = 0,
    CompleteStep = 1,
}

/// <summary>Reports how far the player has come in a lesson.</summary>
public class TutorialAnalyticsState : InstantTutorialStage
{
    internal ETutorialAnalyticsStateType m_tutorialAnalyticsStateType;
    internal int m_stepNumber;
    internal string m_stepName = "";
    /// <summary>Reported in place of the number, such as "3a".</summary>
    internal string m_stepNumberParameter = "";
    internal bool m_needSendTutorialVersion;
    internal string m_tutorialVersion = "1.0";

    /// <summary>
    /// Whatever is not StartStep is reported as a completion.
    /// </summary>
    protected override void Apply() => Container.Resolve<IAnalytics>().CustomEvent(
        m_tutorialAnalyticsStateType == ETutorialAnalyticsStateType.StartStep ? TutorialStepEventAnalytics.StartStepEvent : TutorialStepEventAnalytics.CompleteStepEvent,
        CreateParameters());

    protected virtual Dictionary<string, object?> CreateParameters()
    {
        // The number goes out as text: m_stepNumber 3 gives "3", while a parameter of "3a"
        // replaces it. The invariant culture keeps that text the same in every language.
        var parameters = new Dictionary<string, object?>
        {
            ["step_number"] = m_stepNumberParameter != "" ? m_stepNumberParameter : m_stepNumber.ToString(CultureInfo.InvariantCulture),
            ["step_name"] = m_stepName,
            ["type"] = TutorialAnalyticsParametersProvider.TutorialType,
            ["details"] = TutorialAnalyticsParametersProvider.TutorialDetails,
        };
        // Without the flag the key is missing altogether, not null.
        if (m_needSendTutorialVersion) parameters["tutorial_version"] = m_tutorialVersion;
        return parameters;
    }
}
