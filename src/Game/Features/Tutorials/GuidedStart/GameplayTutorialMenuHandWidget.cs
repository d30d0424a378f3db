/*
 * Points a hand at the play button of the menu while the provider asks for it. ShowWidget sets
 * whether the node is active and starts a routine, which waits for quiet and then for a delay
 * before it places the hand. HideWidget stops that wait and withdraws the hand.
 */
using System.Collections;
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Shows a player who comes from the guided start how the game goes on, once nothing else asks to be looked at.</summary>
public sealed class GameplayTutorialMenuHandWidget : UiComponent
{
    /// <summary>Beside what the button says.</summary>
    static readonly Vector3 s_shift = new(270, -40, 0);

    [Wired] internal TutorialHandController m_tutorialHandController = null!;
    [Wired] internal Node m_playButton = null!;

    [Inject] readonly GameplayTutorialProvider m_provider = null!;
    [Inject] readonly TutorialProgressProvider m_tutorialProgressProvider = null!;
    [Inject] readonly FirstStreamEventUnlockProgressProvider m_unlockProgressProvider = null!;

    Routine? m_waiting;

    public void ShowWidget()
    {
        // Stops an earlier wait, so that repeated calls leave only one routine.
        m_waiting?.Stop();
        Node.ActiveSelf = m_provider.NeedShowMenuTutorial();
        // Under an inactive parent no routine starts, and a later ShowWidget has to do it.
        if (Node.ActiveInHierarchy) m_waiting = StartRoutine(PointWhenQuiet());
    }

    public void HideWidget()
    {
        m_waiting?.Stop();
        if (Node.ActiveSelf) m_tutorialHandController.Withdraw();
    }

    internal static Node Over(Node playButton, out GameplayTutorialMenuHandWidget widget)
    {
        widget = new() { m_playButton = playButton, m_tutorialHandController = Template.Of<TutorialHandTemplate>().Create() };
        return new("Hand", active: false, rect: UiRect.Fill()) { widget, widget.m_tutorialHandController.Node };
    }

    /// <summary>
    /// Looks again each frame; the delay, 2 seconds by default, begins only when both sources are
    /// quiet.
    /// </summary>
    IEnumerator PointWhenQuiet()
    {
        while (m_tutorialProgressProvider.IsAnyTutorialActive() || m_unlockProgressProvider.IsUnlockAnimationInProgress.CurrentValue) yield return null;
        yield return m_provider.GetLocalData().ShowPlayButtonHandTutorialDelay;
        m_tutorialHandController.PointAt(m_playButton, shift: s_shift);
    }
}
