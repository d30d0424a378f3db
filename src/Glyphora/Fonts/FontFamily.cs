namespace Halvane;

/// <summary>A family of a font stack: a primary font and its other styles.</summary>
public struct FontFamily(string? name, GlyphoraFont? primary, GlyphoraFont?[]? faces = null, string? preferredLanguage = null)
    : IStateSnapshot<FontFamily>
{
    /// <summary>The name by which markup asks for it.</summary>
    public string? name = name;
    public GlyphoraFont? primary = primary;
    GlyphoraFont?[]? faces = (GlyphoraFont?[]?)faces?.Clone();
    /// <summary>A BCP 47 tag whose texts try this family first.</summary>
    public string? preferredLanguage = preferredLanguage;
    internal FontFaceLookup lookup;

    public readonly ReadOnlySpan<GlyphoraFont?> Faces => faces;

    public readonly FontFamily WithFaces(GlyphoraFont?[]? value)
    {
        var changed = this;
        changed.faces = (GlyphoraFont?[]?)value?.Clone();
        return changed;
    }

    public readonly FontFamily CaptureStateSnapshot() => WithFaces(faces);

    public readonly bool StateEquals(in FontFamily snapshot) =>
        name == snapshot.name && primary == snapshot.primary && preferredLanguage == snapshot.preferredLanguage
        && (faces == snapshot.faces || faces is not null && snapshot.faces is not null && faces.AsSpan().SequenceEqual(snapshot.faces));
}
