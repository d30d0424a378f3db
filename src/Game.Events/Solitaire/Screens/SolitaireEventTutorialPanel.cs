using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Explains the book. Its cards are the steps 20, 30 and 40 of the player's way into the event.</summary>
public sealed class SolitaireEventTutorialPanel : ThematicsEventTutorialPanel
{
    /// <summary>For the other screens on that way.</summary>
    internal static TutorialStepEventAnalytics CreateAnalytics() => new() { m_tutorialType = TutorialType, m_tutorialDetails = SolitaireConstants.TutorialDetails };

    protected override void SendStartTutorialAnalytics(int card) => Report().SendStartStepAnalytics(20 + 10 * card, $"tutorial_screen_{card + 1}");

    protected override void SendEndTutorialAnalytics(int card) => Report().SendEndStepAnalytics(20 + 10 * card, $"tutorial_screen_{card + 1}");

    TutorialStepEventAnalytics Report()
    {
        m_tutorialStepEventAnalytics.SetTutorialDetails(SolitaireConstants.TutorialDetails);
        return m_tutorialStepEventAnalytics;
    }
}
