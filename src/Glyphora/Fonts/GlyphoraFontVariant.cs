/*
 * Presents a font that has no file of its own: data and hash come from the plain font at the end
 * of its source chain, while face index and runtime settings are its own. OnEnabled checks the
 * chain and subscribes to the direct source. A change of source, of face index or of the source's
 * data reseeds the face information, invalidates the runtime and is then published, so variants
 * built on this one can follow.
 */
namespace Halvane;

/// <summary>
/// Another font's file with a face and settings of its own: the second face of a collection, or the same face spaced differently.
/// </summary>
public sealed partial class GlyphoraFontVariant : GlyphoraFont
{
    [StateField(nameof(ApplySourceChange))] GlyphoraFont? source;
    [StateField(nameof(ApplyFaceIndexChange))] int faceIndex;
    GlyphoraFont? subscribedSource;

    public GlyphoraFont? Source { get => source; set => SetSourceState(value); }
    public int FaceIndex { get => faceIndex; set => SetFaceIndexState(value); }

    internal override bool UsesEmbeddedSource => false;
    public override byte[]? CopyFontData() => ResolveRawSource()?.CopyFontData();
    public override bool HasFontData => ResolveRawSource()?.HasFontData ?? false;
    public override int RawFontDataHash => ResolveRawSource()?.RawFontDataHash ?? 0;
    internal override FontSource? CaptureFontSource() => ResolveRawSource()?.CaptureFontSource();

    /// <summary>
    /// Source and settings are captured now, not when the factory runs, so later edits don't reach
    /// a factory already handed out. It yields null when the chain has no font with a file.
    /// </summary>
    internal override Func<Core?> CaptureRuntimeFactory()
    {
        var font = CaptureFontSource();
        var snapshot = CaptureRuntimeSnapshot();
        return () => font is null ? null : snapshot.Create(font);
    }

    /// <summary>The font at the end of the chain, which has the file.</summary>
    GlyphoraFont? ResolveRawSource() => ResolveRawSource(source, this);

    /// <summary>
    /// A variant over a variant over font F gives F, and a chain that ends in null gives null. The
    /// first check catches a chain that returns to the owner, the second a loop among other
    /// variants, which would otherwise never end.
    /// </summary>
    static GlyphoraFont? ResolveRawSource(GlyphoraFont? candidate, GlyphoraFontVariant owner)
    {
        var visited = new HashSet<GlyphoraFont>();
        for (; candidate is GlyphoraFontVariant variant; candidate = variant.source)
        {
            if (variant == owner)
                throw new InvalidOperationException($"Font variant '{owner.Name}' cannot reference itself through its source chain.");
            if (!visited.Add(variant)) throw new InvalidOperationException($"Font variant '{owner.Name}' has a cyclic source chain.");
        }
        return candidate;
    }

    protected override void OnEnabled()
    {
        // Called only for its exception on a cyclic chain, before anything is subscribed.
        ResolveRawSource();
        if (faceIndex < 0) SetFaceIndexState(0);
        SubscribeToSource();
        CaptureRuntimeSlot();
    }

    protected override void OnDisabled()
    {
        UnsubscribeFromSource();
        base.OnDisabled();
    }

    void SubscribeToSource()
    {
        // Comparing with subscribedSource keeps a repeated call from attaching the handler twice.
        if (source is null || source == subscribedSource) return;
        subscribedSource = source;
        source.Changed += OnSourceChanged;
    }

    void UnsubscribeFromSource()
    {
        if (subscribedSource is not null) subscribedSource.Changed -= OnSourceChanged;
        subscribedSource = null;
    }

    void ApplySourceChange(StateMember member, GlyphoraFont? previous, ref GlyphoraFont? current)
    {
        if (current == previous) return;
        try
        {
            // The check reads the source field, so it runs with the new value in place; on failure
            // the previous one returns and the subscription is untouched.
            ResolveRawSource();
        }
        catch
        {
            current = previous;
            throw;
        }
        UnsubscribeFromSource();
        SeedFaceInfo();
        InvalidateRuntime();
        SubscribeToSource();
        PublishStateChange(member);
    }

    void ApplyFaceIndexChange(StateMember member, int previous, ref int current)
    {
        // Negative values become 0, so setting -3 on a variant already at 0 changes nothing and
        // publishes nothing.
        current = Math.Max(current, 0);
        if (current == previous) return;
        SeedFaceInfo();
        InvalidateRuntime();
        PublishStateChange(member);
    }

    void OnSourceChanged(IStateChangeSource sender, in StateChange change)
    {
        if (IsDestroyed)
        {
            UnsubscribeFromSource();
            return;
        }
        // Only a reset or a change of the data, the source or a platform member matters here.
        // Members.Source is included because a source that is itself a variant publishes that
        // member below.
        if (change.Kind != StateChangeKind.Reset && change.Member != GlyphoraFont.Members.FontDataHash && change.Member != Members.Source
            && !GlyphoraSystemFont.IsPlatformMember(change.Member)) return;
        InvalidateVariableAxisMetadata();
        // The source's axis knowledge may be stale after such a change, so the axes are read from
        // the file instead.
        SeedFaceInfo(knowsAxes: false);
        InvalidateRuntime();
        PublishStateChange(Members.Source);
    }

    /// <summary>Takes over what the face says about itself.</summary>
    /// <param name="knowsAxes">Whether what the source knows of its axes still holds.</param>
    void SeedFaceInfo(bool knowsAxes = true)
    {
        // Index 0 means the source's own face, not the file's first: over a variant showing face 2
        // it gives face 2. A higher index is read from the file, and if that fails the old
        // metadata stays.
        if (source is null) return;
        var file = CaptureFontSource(); // one of the computer's fonts has no measures until it is found
        var face = source.FaceInfo;
        if (faceIndex > 0)
        {
            if (!TryReadFileFace(file, faceIndex, out var read)) return;
            face = read.faceInfo;
        }
        SetResolvedMetadata(face, face.unitsPerEm);
        // The source's axes are reused only when both show the same face; face 1 over a source at
        // face 0 has its axes read from the file.
        if (knowsAxes && face.faceIndex == source.FaceInfo.faceIndex && source.TryCaptureVariableAxisMetadata(out var axes, out _))
            SetVariableAxisMetadata(axes);
        else if (file is not null) SetVariableAxisMetadata(ReadVariableAxes(file, face.faceIndex));
    }
}
