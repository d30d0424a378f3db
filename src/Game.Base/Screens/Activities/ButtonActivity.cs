/*
 * Switches whether a button is interactable, and its transition if a pair is given, when the base
 * passes on the state.
 */
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens.Activities;

public sealed class ButtonActivity : TargetActivity<Button>
{
    internal Looks<bool> m_isInteractable = new(true, false);
    internal Looks<ControlTransition>? m_transitions;

    protected override void Apply(bool isActive)
    {
        m_targetSource.IsInteractable = m_isInteractable[isActive];
        if (m_transitions is not null) m_targetSource.Transition = m_transitions[isActive];
    }
}
