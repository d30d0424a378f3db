/*
 * Adds a hopping mark to the shared event button. Initialize shows it if this run is the player's
 * first and starts the endless hops, which OnDestroyed must end.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>During the player's first run of the event, a mark on its button hops now and then.</summary>
public sealed class SolitaireEventEnterButtonWidget : ThematicsEventEnterButtonWidget
{
    [Wired] internal Node m_majorUpdateRoot = null!;
    internal float m_animationCooldown = 4;

    [Inject] SolitaireEventStorageModel Storage { get; set; } = null!;

    public override void Initialize(string eventName, string eventId)
    {
        base.Initialize(eventName, eventId);
        // With no first run stored yet, this one counts as the first. If "a" is stored, the button
        // of "b" has no mark.
        m_majorUpdateRoot.ActiveSelf = (Storage.Data.FirstEventId ?? eventId) == eventId;
        if (m_majorUpdateRoot.ActiveSelf)
            new Sequence(m_majorUpdateRoot).AppendPause(m_animationCooldown).Append(m_majorUpdateRoot.PunchPosition(new(0, 10, 0), 0.6f, vibrato: 4)).SetLoops(-1);
    }

    protected override void OnDestroyed()
    {
        Tweens.Kill(m_majorUpdateRoot);
        base.OnDestroyed();
    }
}
