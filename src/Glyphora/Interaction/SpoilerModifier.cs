/*
 * Keeps the set of revealed ranges and publishes it as a signal that selectors can read.
 * Activation toggles a range through the private SetRevealed, which changes the set, publishes the
 * signal and then raises RevealChanged; the public SetRevealed takes the same path without a hit.
 * After a rebuild the set is pruned and the current ranges are published again. Ranges are known
 * by identity, so a reveal survives a rebuild that keeps the identity.
 */
using Zarnock.Engine;

namespace Halvane;

public delegate void SpoilerRevealChangedHandler(in InteractiveRangeHit hit, bool revealed);

/// <summary>How a concealed range looks is said by a rule with a <see cref="SpoilerConcealedRangeStateSelector"/>.</summary>
[TypeGroup("Interactive"), TypeDescription("Reveals spoiler ranges on activation and publishes their state.")]
public partial class SpoilerModifier : InteractiveModifierBase
{
    public static readonly RangeSignal<bool> RevealedSignal = new("halvane.spoiler.revealed");

    /// <summary>
    /// Decides what is revealed; the signal only mirrors it. Change the set first and publish
    /// afterwards, because Publish reads its value from here.
    /// </summary>
    readonly HashSet<RangeIdentity> revealed = [];

    public event SpoilerRevealChangedHandler? RevealChanged;

    public bool IsRevealed(in InteractiveRange range) => revealed.Contains(RequireOwnedIdentity(range));
    public void SetRevealed(in InteractiveRange range, bool value) => SetRevealed(range, value, TextHitResult.None);

    /// <summary>Tells no listeners.</summary>
    public void ConcealAll()
    {
        revealed.Clear();
        PublishAll();
    }

    protected override void HandleDefaultAction(RangeInteraction interaction)
    {
        // A listener may have taken the range away.
        if (interaction.Kind == RangeInteractionKind.Activated && Has(interaction.Range.Identity))
            SetRevealed(interaction.Range, !IsRevealed(interaction.Range), interaction.TextHit);
    }

    protected override void HandleRangesRebuilt()
    {
        // An identity that is gone stays while the parser says it is merely out of view, so the
        // range is still revealed when it returns. Without an owner or a parser the test yields
        // null, and the identity is dropped.
        if (revealed.Count > 0) revealed.RemoveWhere(identity => !Has(identity) && Owner?.AttributeParser?.IsOutOfView(identity) != true);
        PublishAll();
    }

    void SetRevealed(in InteractiveRange range, bool value, in TextHitResult textHit)
    {
        var identity = RequireOwnedIdentity(range);
        // Add and Remove return false when nothing changed; then there is no signal and no event.
        if (!(value ? revealed.Add(identity) : revealed.Remove(identity))) return;
        // Comes before the event, so that listeners find the signal already up to date.
        Publish(identity);
        RevealChanged?.Invoke(new(range, textHit), value);
    }

    void PublishAll()
    {
        // Concealed ranges are published too, as false. A range without a valid identity stops the
        // loop, after those before it were published.
        foreach (ref readonly var range in InteractiveRanges)
            Publish(range.Identity.IsValid ? range.Identity
                : throw new InvalidOperationException("SpoilerModifier requires a RangeSource with stable entity identities."));
    }

    void Publish(RangeIdentity identity)
    {
        if (EngineObject.Exists(Owner)) GlyphoraRanges.For(Owner).SetSignal(identity, RevealedSignal, revealed.Contains(identity));
    }

    bool Has(RangeIdentity identity)
    {
        // A linear search, which the pruning after a rebuild repeats for each revealed identity.
        foreach (ref readonly var range in InteractiveRanges)
            if (range.Identity == identity) return true;
        return false;
    }

    RangeIdentity RequireOwnedIdentity(in InteractiveRange range) =>
        !range.Identity.IsValid ? throw new ArgumentException("The spoiler range has no stable source identity.", nameof(range))
        : Has(range.Identity) ? range.Identity
        : throw new ArgumentException("The range is not a current entity of this SpoilerModifier.", nameof(range));
}
