/*
 * Turns sprite tags into glyphs of the SpriteFont by way of boxes that stay empty until the layout
 * is done. OnExtraTokens stores the tint and aspect rule of a cluster, and OnMediaShaped uses them
 * to fit the picture and store a Placement. OnLayoutComplete then writes the sprite's glyph and
 * font into the positioned glyphs. During meshing, OnGlyph colours, stretches and turns the face,
 * and OnMainPassFinalize emits it with the sprite's texture. The cluster number is the key that
 * links these steps.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Puts pictures among the letters: &lt;sprite=name,colour,preserveAspect&gt;. They are glyphs of the <see cref="SpriteFont"/>, so that
/// they move, fade and cast shadows like any other.
/// </summary>
[TypeGroup("Inline")]
public sealed partial class SpriteModifier : InlineMediaModifier<InlineSprite, InlineSpriteOverride>
{
    /// <summary>Until everybody else has seen the lines, the boxes are empty.</summary>
    const int LayoutOrder = 1000;

    [StateProperty(nameof(RebindCatalog)), StateLink(nameof(OnNestedStateChanged)), TypeSelector] ISpriteProvider? provider =
        new InlineSpriteProvider();

    readonly FastIntDictionary<(SpriteColorRef Color, InheritBool Aspect)> clusterOverrides = new();
    readonly FastIntDictionary<Placement> placements = new();
    readonly PaintEmitter emitter = new();
    SpriteFont? font;
    TextProcessor? processor;
    GlyphoraMeshGenerator? generator;

    /// <summary>How a sprite fills its box. The scale is its height in em; without a colour it has the text's.</summary>
    readonly record struct Placement(uint GlyphId, float Scale, float XScale, Vector2 Pivot, float Rotation, Color32? Color);

    protected override INamedCatalog<InlineSprite>? Catalog => provider;

    /// <summary>
    /// Tint and rotation change no measure of the box, so they ask for a new mesh only.
    /// </summary>
    protected override GlyphoraDirty MemberStage(StateMember member) =>
        IsAnyOf(member, InlineSprite.Members.Color, InlineSpriteOverride.Members.Color, InlineMedia.Members.Rotation, InlineMediaOverride.Members.Rotation)
            ? GlyphoraDirty.Mesh
            : base.MemberStage(member);

    protected internal override void PrepareForParallel()
    {
        base.PrepareForParallel();
        // The font's instance is for the main thread, so it is fetched here, ahead of the parallel
        // work that registers sprites.
        font = SpriteFont.Instance;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        placements.Clear();
        (processor, generator) = (Owner!.TextProcessor, Owner.MeshGenerator);
        processor?.LayoutComplete.Subscribe(OnLayoutComplete, LayoutOrder, StyleRank);
        generator?.onGlyph.Subscribe(OnGlyph, GlyphoraMeshGenerator.GlyphIntrinsicOrder, StyleRank);
        generator?.onMainPassFinalize.Subscribe(OnMainPassFinalize, 0, StyleRank);
        emitter.Attach(this, null);
    }

    protected override void OnDisable()
    {
        // Uses the objects stored by OnEnable, so the fields may be cleared only after this.
        processor?.LayoutComplete.Unsubscribe(OnLayoutComplete);
        generator?.onGlyph.Unsubscribe(OnGlyph);
        generator?.onMainPassFinalize.Unsubscribe(OnMainPassFinalize);
        (processor, generator) = (null, null);
        emitter.Detach();
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        emitter.Return();
        base.OnDestroy();
    }

    protected override void BeforeApply()
    {
        base.BeforeApply();
        // Both tables are keyed by cluster, so entries from an earlier pass could match glyphs of
        // the new text.
        clusterOverrides.Clear();
        placements.Clear();
    }

    protected override void OnExtraTokens(int cluster, InlineSpriteOverride? mediaOverride, ref ParameterReader reader)
    {
        // An absent or empty token takes the override's colour, or the entry's if there is no
        // override. A token that cannot be read gives the entry's colour even when there is an
        // override.
        var color = reader.Next(out var token) && !token.IsEmpty ? SpriteColorRef.Parse(token) : mediaOverride?.Color ?? default;
        reader.NextEnum(out var aspect, mediaOverride?.PreserveAspect ?? InheritBool.Inherit);
        clusterOverrides[cluster] = (color, aspect);
    }

    protected override void OnMediaShaped(int cluster, in ResolvedMedia<InlineSprite> media, ref ShapedGlyph glyph, float fontSize)
    {
        var (entry, box) = (media.Entry, media.Size);
        // Written as a negation so that NaN is refused as well. Without a placement the box keeps
        // its room in the line but stays empty.
        if (font is null || !EngineObject.Exists(entry.Sprite) || !(box.X > 0 && box.Y > 0)) return;

        // OnExtraTokens has to have run for this cluster before it is shaped.
        var (color, keepsAspect) = clusterOverrides[cluster];
        var aspect = SpriteFont.AspectOf(entry.Sprite);
        // The tag or the override decides before the entry does. Keeping the aspect gives the
        // largest picture that fits: in a box of 1 by 1, an aspect of 2 gives 1 by 0.5.
        var size = keepsAspect == InheritBool.True || keepsAspect == InheritBool.Inherit && entry.PreserveAspect
            ? Math.Min(box.X / aspect, box.Y) * new Vector2(aspect, 1)
            : box;
        // The pivot also divides the room left over: a 1 by 1 picture in a 2 by 1 box with pivot
        // (0.5, 0.5) moves 10 to the right at font size 20.
        var shift = media.Pivot * (box - size) * fontSize;
        glyph.offsetX += shift.X;
        glyph.offsetY += shift.Y;
        // The glyph is one em high, so the height serves as the scale and XScale corrects the
        // width: a picture of aspect 1.5 stretched to 3 by 1 gets 2, and one that keeps its aspect
        // gets 1.
        placements[cluster] = new(font.Register(entry.Sprite), size.Y, size.X / (size.Y * aspect), media.Pivot, media.Rotation, color.source switch
        {
            SpriteColorSource.Inherit => null,
            SpriteColorSource.Override => color.color,
            _ => (Color32)entry.Color,
        });
    }

    void OnLayoutComplete()
    {
        if (placements.Count == 0) return;
        // The glyphs below carry the font's hash as their font id, so the provider has to know the
        // font by it.
        Owner!.FontProvider?.RegisterFont(font!.FontDataHash, font);
        // Fills only glyphs that are still empty and come from shaping; a scale of zero or less
        // counts as 1.
        foreach (ref var glyph in Buffers!.positionedGlyphs.Span)
            if (glyph is { glyphId: ShapedGlyph.NoGlyph, shapedGlyphIndex: >= 0 } && placements.TryGetValue(glyph.cluster, out var placement))
                (glyph.glyphId, glyph.fontId, glyph.scale) =
                    ((int)placement.GlyphId, font!.FontDataHash, placement.Scale * (glyph.scale > 0 ? glyph.scale : 1));
    }

    void OnGlyph()
    {
        var gen = generator!;
        // A matching cluster is not enough: the face must also belong to the sprite font and not
        // be virtual.
        if (gen.font != font || gen.isVirtualGlyph || !placements.TryGetValue(gen.currentCluster, out var placement)) return;
        gen.Colors.AsSpan(gen.faceBaseIdx, 4).Fill(placement.Color ?? gen.defaultColor);
        if (placement.XScale != 1) gen.XScaleFace(gen.faceBaseIdx, gen.cursorX, placement.XScale);
        if (placement.Rotation == 0) return;

        var face = gen.Vertices.AsSpan(gen.faceBaseIdx, 4);
        // Corner 0 to corner 3 is the width and corner 0 to corner 1 the height, so this is the
        // pivot's place in the face. It is worked out after the stretch, so that the turn is about
        // the pivot of the final shape.
        var center = face[0] + (face[3] - face[0]) * placement.Pivot.X + (face[1] - face[0]) * placement.Pivot.Y;
        var turn = Matrix4x4.CreateRotationZ(float.DegreesToRadians(placement.Rotation), center);
        foreach (ref var vertex in face) vertex = Vector3.Transform(vertex, turn);
    }

    void OnMainPassFinalize()
    {
        // The placement holds only the glyph number, so the sprite is looked up again; a face
        // whose sprite has been unregistered since is not emitted.
        foreach (var (face, cluster, sequence, blend) in generator!.ExternalFaces)
            if (placements.TryGetValue(cluster, out var placement) && font!.TryGetSprite(placement.GlyphId, out var sprite))
                emitter.AppendTexturedFace(face, sprite.Texture, sequence, blend, sprite.UvRect);
    }
}
