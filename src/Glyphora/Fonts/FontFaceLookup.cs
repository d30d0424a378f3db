using Zarnock.Engine;

namespace Halvane;

/// <summary>The faces of a family: the primary one, then the upright ones, then the italics.</summary>
readonly struct FontFaceLookup
{
    public readonly FontFaceDescriptor[]? fonts;
    public readonly bool hasPrimary;
    /// <summary>There is more to choose from than one fixed face.</summary>
    public readonly bool hasFaces;

    FontFaceLookup(FontFaceDescriptor[]? fonts, bool hasPrimary, bool hasFaces) =>
        (this.fonts, this.hasPrimary, this.hasFaces) = (fonts, hasPrimary, hasFaces);

    public FontFaceDescriptor Primary => hasPrimary && fonts is { Length: > 0 } ? fonts[0] : default;

    public static FontFaceLookup Build(GlyphoraFont? primaryAsset, params ReadOnlySpan<GlyphoraFont?> faces)
    {
        var all = new List<FontFaceDescriptor>();
        if (EngineObject.Exists(primaryAsset)) all.Add(new(primaryAsset));
        var hasPrimary = all.Count > 0;

        var italics = new List<FontFaceDescriptor>();
        foreach (var face in faces)
        {
            if (!EngineObject.Exists(face) || face == primaryAsset) continue;
            var descriptor = new FontFaceDescriptor(face);
            (descriptor.faceInfo.isItalic ? italics : all).Add(descriptor);
        }
        all.AddRange(italics);
        return new(all.Count == 0 ? null : [.. all], hasPrimary, all.Count > (hasPrimary ? 1 : 0) || hasPrimary && all[0].IsKnownVariable);
    }

    public static FontFaceLookup Build(GlyphoraFont.Core? core) => core is null ? default : new([new(core)], hasPrimary: true, hasFaces: false);

    /// <summary>As <see cref="hasFaces"/>, loading the primary face when only it can tell.</summary>
    public bool ResolveHasFaces()
    {
        if (hasFaces) return true;
        var primary = Primary;
        if (!primary.IsValid) return false;
        return primary.variableAxesKnown ? primary.IsKnownVariable : primary.Runtime is { IsVariable: true };
    }
}
