/*
 * Turns changes reported by a font or font stack into the dirty flags its texts need. OnChanged
 * works the flags out once through FlagsOf, and Dispatch hands them to OnFontChanged of the texts.
 * FlagsOf decides by the type of the source, and FlagsOfFont then by the changed member.
 */
namespace Halvane;

/// <summary>The texts that use one font or font stack. They hear of its changes through one subscription.</summary>
sealed class FontAudience(IStateChangeSource asset) : SourceAudience<IStateChangeSource, GlyphoraBase>(asset)
{
    public static SourceAudienceMap<IStateChangeSource, GlyphoraBase> All { get; } = new(static asset => new FontAudience(asset));

    /// <summary>A change of these makes it another font.</summary>
    static readonly HashSet<StateMember> replacingMembers =
    [
        GlyphoraFont.Members.FontDataHash, GlyphoraFont.Members.FaceInfo, GlyphoraFont.Members.UnitsPerEm, GlyphoraFont.Members.SdfDetailMultiplier,
        GlyphoraFont.Members.TileSizeOffset, GlyphoraFont.Members.PixelsPerEm, GlyphoraFont.Members.GlyphOverrides, GlyphoraFont.Members.AxisDefaults,
        GlyphoraFontVariant.Members.Source, GlyphoraFontVariant.Members.FaceIndex, GlyphoraColorFont.Members.ColorPixelSize,
        GlyphoraSystemFont.Members.Common, GlyphoraSystemFont.Members.Windows, GlyphoraSystemFont.Members.Macos, GlyphoraSystemFont.Members.Linux,
        GlyphoraSystemFont.Members.Ios, GlyphoraSystemFont.Members.Android,
    ];

    protected override void Attach() => Source.Changed += OnChanged;
    protected override void Detach() => Source.Changed -= OnChanged;

    /// <summary>
    /// The flags travel as an argument, so the static lambda captures nothing and isn't allocated
    /// again for each change.
    /// </summary>
    void OnChanged(IStateChangeSource source, in StateChange change) =>
        Dispatch(static (text, in flags) => text.OnFontChanged(flags), FlagsOf(source, change));

    static GlyphoraDirty FlagsOf(IStateChangeSource source, in StateChange change)
    {
        // Letters wear a system font's slant with the fonts that stand in for it, which are chosen with the text.
        if (source is GlyphoraSystemFont && change.Member == GlyphoraFont.Members.ItalicStyle) return GlyphoraDirty.Text;
        // Has to stay below the slant test: FlagsOfFont answers the same member with Mesh only.
        if (source is GlyphoraFont) return FlagsOfFont(change);
        // A stack's change of another kind than Value counts as Font whatever its member; a Value
        // change of a member not named here throws.
        if (source is GlyphoraFontStack && (change.Kind != StateChangeKind.Value
            || change.Member == GlyphoraFontStack.Members.Families || change.Member == GlyphoraFontStack.Members.FallbackStack)) return GlyphoraDirty.Font;
        throw new ArgumentOutOfRangeException(nameof(change));
    }

    static GlyphoraDirty FlagsOfFont(in StateChange change)
    {
        var member = change.Member;
        // Comes before the member tests, so a reset gives Font whatever member it carries.
        if (change.Kind == StateChangeKind.Reset) return GlyphoraDirty.Font;
        if (member == GlyphoraFont.Members.ItalicStyle || member == GlyphoraFont.Members.SnapToPixelGrid) return GlyphoraDirty.Mesh;
        if (member == GlyphoraFont.Members.SpacingOffset || member == GlyphoraFont.Members.SpaceAdvance || member == GlyphoraFont.Members.FakeBoldWeight
            || member == GlyphoraFont.Members.FontScale || member == GlyphoraFont.Members.ParticipatesInNormalization) return GlyphoraDirty.Text;
        // A member in none of the groups throws, so a new font member that reports changes needs a
        // place in one of them.
        return replacingMembers.Contains(member) ? GlyphoraDirty.Font : throw new ArgumentOutOfRangeException(nameof(change));
    }
}
