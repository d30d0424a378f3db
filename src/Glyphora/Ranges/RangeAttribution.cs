/*
 * Keeps together the source, identity, channel, payload and text revision of a range. The public
 * constructor checks them and throws on a bad one, while Restore uses the same private constructor
 * with the checks off and takes even a null source. Later users can ask IsValid, as
 * RangeApplyContext does before it reads the source.
 */
namespace Halvane;

/// <summary>Where a range comes from. Checked once, when the parser takes the range over.</summary>
readonly struct RangeAttribution
{
    public readonly RangeSource? source;
    public readonly RangeIdentity identity;
    public readonly RangeChannel? channel;
    public readonly object? payload;
    public readonly TextRevision revision;

    RangeAttribution(RangeSource? source, RangeIdentity identity, RangeChannel? channel, object? payload, TextRevision revision, bool check)
    {
        if (check)
        {
            ArgumentNullException.ThrowIfNull(source);
            if (!identity.IsValid) throw new ArgumentException("Range identity is invalid.", nameof(identity));
            // An identity names its source by RuntimeId, so one taken from another source is
            // refused even if it is valid in itself.
            if (identity.Source != source.RuntimeId) throw new ArgumentException("Range identity does not belong to its source.", nameof(identity));
            if (!revision.IsValid) throw new ArgumentException("Text revision is invalid.", nameof(revision));
        }
        this.source = source;
        this.identity = identity;
        this.channel = channel;
        this.payload = payload;
        this.revision = revision;
    }

    public RangeAttribution(RangeSource source, RangeIdentity identity, RangeChannel? channel, object? payload, TextRevision revision)
        : this(source, identity, channel, payload, revision, check: true) { }

    /// <summary>Puts together again what was checked before.</summary>
    public static RangeAttribution Restore(
        RangeSource? source, RangeIdentity identity, RangeChannel? channel, object? payload, TextRevision revision) =>
        new(source, identity, channel, payload, revision, check: false);

    /// <summary>
    /// False for a default value, which has no source. Whether the identity belongs to the source
    /// isn't asked again here.
    /// </summary>
    public bool IsValid => source is not null && identity.IsValid && revision.IsValid;
}
