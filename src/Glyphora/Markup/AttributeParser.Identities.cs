namespace Halvane;

partial class AttributeParser
{
    /// <summary>What a text that is only measured has.</summary>
    static readonly TextRevision measuredRevision = new(1);

    /// <summary>All texts count together: a source may have been in another one, or in this one before it was hidden.</summary>
    static long lastRevision = 1;

    readonly RangeIdentities identities = new();
    readonly List<RangeSourceMatch> sourceMatches = [];
    readonly HashSet<RangeId> sourceRangeIds = [];
    readonly HashSet<RangeSource> snapshotSources = [];

    /// <summary>The text that was parsed last.</summary>
    PooledBuffer<char> revisionText;

    /// <summary>Sources get all of a text of which only a part is parsed: scrolling is no edit. What the revision stands for.</summary>
    (Rope? Text, int Version, int RulesRevision, bool RemovesMarkup) whole;

    bool removesMarkup;
    TextRevision textRevision;
    TextSnapshot textSnapshot;

    /// <summary>What was edited since the snapshot, for ranges that follow the text.</summary>
    TextChanges? editsSince;

    /// <summary>Once somebody asked for a snapshot, every text gives one.</summary>
    bool snapshotTrackingEnabled;

    /// <summary>The text as it is shown, with its revision; invalid before the first one.</summary>
    public TextSnapshot TextSnapshot
    {
        get
        {
            if (!textRevision.IsValid) return default;
            snapshotTrackingEnabled = true;
            EnsureTextSnapshot();
            PublishSnapshot();
            return textSnapshot;
        }
    }

    /// <summary>Of a text that is only measured, nothing is remembered.</summary>
    void FinalizeRangeSources()
    {
        LeaveNamesToLinks();
        AddWholeTextSpans(spans, clean.Length);
        if (isShown)
        {
            UpdateTextSnapshot();
            AddExternalSourceRanges(textSnapshot);
        }
        else if (registrations.Exists(static registration => registration.Source is FixedRangeSource))
        {
            AddExternalSourceRanges(new(clean.Span.ToString(), measuredRevision));
        }
        AssignRangeAttributions(isShown ? textRevision : measuredRevision, isShown && whole.Text is not null ? owner.Window : null);
        if (isShown) identities.Keep();
    }

    /// <summary>Who gives an address another one to lead to means that. In Markdown, the name of a link is text anyway.</summary>
    void LeaveNamesToLinks()
    {
        if (AddressModifier is not { } address || !spans.Exists(static span => span.source is RawUrlParseRule)) return;
        var links = spans.FindAll(span => span.source is not RawUrlParseRule && span.modifier.MatchesStyle(address));
        if (links.Count > 0) spans.RemoveAll(span => span.source is RawUrlParseRule && links.Exists(link => span.start < link.end && link.start < span.end));
    }

    void AddWholeTextSpans(List<AttributeSpan> to, int length)
    {
        if (length == 0) return;
        foreach (var (style, source, modifier, isWholeText) in registrations)
            if (isWholeText && modifier is not null)
                to.Add(new(0, length, modifier, ModifierParameters.Default(style.DefaultParameter), source));
    }

    void UpdateTextSnapshot()
    {
        (Rope? Text, int Version, int RulesRevision, bool RemovesMarkup) current =
            owner.Window?.WholeText is { } text ? (text, text.Version, RulesRevision, removesMarkup) : default;
        var isOther = !clean.Span.SequenceEqual(revisionText.Span);
        var isSameWhole = whole.Text is not null && current == whole with { Version = current.Version };
        // Another part of a long text may have the same lines, and none of their ranges. What stays, it knows by its place.
        if (isSameWhole) identities.Clear();
        else identities.ForgetPlaces();
        if (isOther)
        {
            // Between two numbers that change, somebody may be pointing at a link, or have revealed a spoiler. Other ranges have no state to lose.
            if (identities.HasPrevious && (GlyphoraInteractions.TryGet(owner, out _) || GlyphoraRanges.TryGet(owner, out _)))
                identities.Remap(TextChanges.Between(revisionText.Span, clean.Span).All);
            else if (identities.HasPrevious) identities.Remap([TextEditMap.Detect(revisionText.Span, clean.Span)]);
            revisionText.SetCount(clean.Length);
            clean.Span.CopyTo(revisionText.Span);
        }
        if (!textRevision.IsValid || current != whole || isOther && whole.Text is null)
        {
            textRevision = new((ulong)Interlocked.Increment(ref lastRevision));
            textSnapshot = default;
        }
        if (current.Text is null && whole.Text is not null) ForgetWhole();
        whole = current;
        if (snapshotTrackingEnabled || registrations.Exists(registration => registration.IsExternal)) EnsureTextSnapshot();
        if (textSnapshot.IsValid) PublishSnapshot();
    }

    void EnsureTextSnapshot()
    {
        if (textSnapshot.IsValid) return;
        textSnapshot = new(whole.Text is not { } text ? revisionText.Span.ToString() : whole.RemovesMarkup ? ReadWhole(text) : text.ToString(), textRevision, editsSince);
        editsSince = null;
    }

    /// <summary>The document was edited that the text is read from.</summary>
    internal void FollowEdit(in EditShape edit)
    {
        if (whole.Text is not null) identities.MovePlaces(new(edit.Start, edit.Removed, edit.Inserted));
        if (textSnapshot.IsValid && registrations.Exists(static registration => registration is { IsExternal: true, Source: not FixedRangeSource }))
            (editsSince ??= new(textRevision)).Add(edit);
    }

    /// <summary>An editor's last edits were an undo or a redo.</summary>
    internal void NoteReplay() => editsSince?.HasReplay = true;

    /// <summary>A range that was found in another part of a long text than the one in view. It's there as long as no edit touches it.</summary>
    internal bool IsOutOfView(RangeIdentity range) =>
        owner.Window is { IsWindowed: true } window && identities.TryGetPlace(range, out var place)
        && (place < window.CodepointOffset || place >= window.CodepointOffset + window.CodepointCount);

    void PublishSnapshot()
    {
        snapshotSources.Clear();
        foreach (var registration in registrations) SetSourceSnapshot(registration.Source);
        snapshotSources.Clear();
    }

    void SetSourceSnapshot(RangeSource? source)
    {
        if (source is null || !snapshotSources.Add(source)) return;
        source.SetSnapshot(textSnapshot);
        for (var i = 0; i < source.Children?.Count; i++) SetSourceSnapshot(source.Children[i]);
    }

    /// <summary>Of a text that is only measured, places that are meant in any text.</summary>
    void AddExternalSourceRanges(in TextSnapshot text)
    {
        foreach (var registration in registrations)
        {
            if (!registration.IsExternal || registration.Modifier is not { } modifier || !isShown && registration.Source is not FixedRangeSource) continue;
            var source = registration.Source;
            sourceMatches.Clear();
            sourceRangeIds.Clear();
            source.Collect(text, sourceMatches);
            foreach (var match in sourceMatches)
            {
                if (match.HasRangeId && !sourceRangeIds.Add(match.RangeId))
                    throw new InvalidOperationException($"Range source '{source.Identity}' emitted duplicate identity {match.RangeId}.");
                AddMatch(source, modifier, match);
            }
        }
        sourceMatches.Clear();
    }

    void AddMatch(RangeSource source, BaseModifier modifier, in RangeSourceMatch match)
    {
        var attribution = match.HasRangeId
            ? new RangeAttribution(source, new(source.RuntimeId, match.RangeId), match.Channel, match.Payload, match.Revision)
            : default;
        foreach (var segment in match.Segments)
        {
            var place = isShown ? ToSourceText(segment.Range) : segment.Range;
            if ((isShown ? ToParsedText(place) : (place.start, place.End)) is not var (first, last)) continue;
            var start = clean.CleanCodepointToCleanChar(first);
            var end = clean.CleanCodepointToCleanChar(last);
            spans.Add(match.HasRangeId
                ? new(start, end, modifier, match.Parameters, attribution, segment.Id, segment.PointAffinity, segment.Tracking)
                : new(start, end, modifier, match.Parameters, source, match.Channel, match.Payload, match.MatchKey, segment.PointAffinity, segment.Tracking)
                    { place = place });
        }
    }

    TextRange ToSourceText(TextRange range) => whole is { Text: { } text, RemovesMarkup: true } ? ToSourceText(text, range) : range;

    /// <summary>From a text as it is shown to the part of it that was parsed; null where that has nothing of the range.</summary>
    internal TextRange? ToParsedPart(TextRange range)
    {
        if (whole.Text is null) return range;
        var count = TextSnapshot.CodepointCount;
        var (start, end) = (Math.Clamp(range.start, 0, count), (int)Math.Clamp(range.start + (long)range.length, 0, count));
        return ToParsedText(ToSourceText(TextRange.Between(start, end))) is var (first, last) ? TextRange.Between(first, last) : null;
    }

    /// <summary>Null for a range that lies outside the part of the text that was parsed.</summary>
    (int Start, int End)? ToParsedText(TextRange range)
    {
        if (whole.Text is null) return (range.start, range.End);
        var window = owner.Window!;
        var (from, to) = (window.CodepointOffset, window.CodepointOffset + window.CodepointCount);
        if (range.length > 0 ? range.End <= from || range.start >= to : range.start < from || range.start > to) return null;
        return (window.DocumentToRendered(range.start), window.DocumentToRendered(range.End));
    }

    /// <summary>Gives every span an identity: that of the last text where the same range is found again.</summary>
    /// <param name="revision">That of the text.</param>
    /// <param name="window">The part of a long text that was parsed, or null.</param>
    void AssignRangeAttributions(TextRevision revision, DocumentWindow? window)
    {
        identities.BeginText(spans);
        foreach (ref var span in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(spans))
        {
            if (span.HasAttribution) continue;
            var (range, segment) = identities.Identify(span, clean, window);
            span.AssignAttribution(new(span.source, new(span.source.RuntimeId, range), span.channel, span.payload, revision), segment);
        }
    }
}
