/*
 * Hands out the behaviour of the wanted kind and de-initializes the previous one when the kind
 * changes; Initialize is left to the caller.
 */
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Play.Hints;

/// <summary>Keeps one kind of hint at work.</summary>
public sealed class HintBehaviourFactory : UiComponent
{
    [Wired] internal BaseHintBehaviour[] m_behaviours = null!;

    BaseHintBehaviour? m_currentBehaviour;

    /// <exception cref="NullReferenceException">There is no such kind.</exception>
    public BaseHintBehaviour GetCurrentBehaviour(EHintType hintType)
    {
        // Before the first call this compares null with a kind, which is false even for Default.
        if (m_currentBehaviour?.HintType == hintType) return m_currentBehaviour;
        m_currentBehaviour?.DeInitialize();
        return m_currentBehaviour = Array.Find(m_behaviours, behaviour => behaviour.HintType == hintType)
            ?? throw new NullReferenceException("HintBehaviourFactory behaviour is null");
    }
}
