using R3;

namespace Zarnock.Game.Events;

/// <summary>Tells whether the button of an event is being unlocked, so that nothing else asks for the player's eyes.</summary>
public sealed class FirstStreamEventUnlockProgressProvider
{
    readonly HashSet<object> m_owners = [];
    readonly ReactiveProperty<bool> m_isInProgress = new();

    public ReadOnlyReactiveProperty<bool> IsUnlockAnimationInProgress => m_isInProgress;

    public void Acquire(object owner)
    {
        m_owners.Add(owner);
        m_isInProgress.Value = true;
    }

    public void Release(object owner)
    {
        if (m_owners.Remove(owner)) m_isInProgress.Value = m_owners.Count > 0;
    }
}
