namespace Halvane;

/// <summary>
/// Keeps the glyphs of one text in the atlases: one reference for each. Those that a text needs are staged while its glyphs are collected and
/// taken once they exist; those that its mesh shows follow the mesh. Keep it in a field and work on it in place.
/// </summary>
struct GlyphAtlasRefs
{
    /// <summary>Shared by all texts: they are collected one after the other.</summary>
    static readonly HashSet<long> stagingSeen = [];

    Tracker glyph, color, field;
    bool staging;

    public readonly int GlyphCount => glyph.Count;
    public readonly int ColorCount => color.Count;
    public readonly int FieldCount => this.field.Count;

    static GlyphAtlas? FieldAtlas => GlyphAtlas.TryGetExistingInstance(GlyphoraRenderMode.SDF, out var atlas) ? atlas : null;

    public void BeginStaging()
    {
        glyph.BeginStaging();
        color.BeginStaging();
        field.BeginStaging();
        stagingSeen.Clear();
        staging = true;
    }

    /// <param name="varHash48">0 for the font as it is.</param>
    /// <param name="fieldExtent">As <see cref="ColorGlyphField"/> has it.</param>
    public void Stage(GlyphoraFont.Core font, long varHash48, uint glyphIndex, byte fieldExtent)
    {
        if (!font.IsColor)
        {
            glyph.Stage(GlyphAtlas.MakeKey(varHash48 == 0 ? font.DefaultVarHash48 : varHash48, glyphIndex));
            return;
        }
        color.Stage(font.GlyphKey(glyphIndex));
        if (fieldExtent != 0) field.Stage(GlyphAtlas.MakeKey(GlyphAtlas.FieldVarHash48(font.FontDataHash), glyphIndex));
    }

    /// <summary>Gives back what the mesh shows and nobody staged.</summary>
    public void KeepStaged(GlyphoraRenderMode mode) => Retain(mode, claim: false);

    /// <summary>Gives back what the text needed before and nobody staged now.</summary>
    public void ReleaseUnstaged(GlyphoraRenderMode mode) => Retain(mode, claim: true);

    void Retain(GlyphoraRenderMode mode, bool claim)
    {
        glyph.Retain(GlyphAtlas.GetInstance(mode), claim);
        color.Retain(GlyphAtlas.Color, claim);
        field.Retain(FieldAtlas, claim);
    }

    /// <summary>Takes the staged glyphs, which are in the atlases by now.</summary>
    public void Commit(GlyphoraRenderMode mode)
    {
        if (!staging) return;
        staging = false;
        glyph.Commit(GlyphAtlas.GetInstance(mode));
        color.Commit(GlyphAtlas.Color);
        field.Commit(FieldAtlas);
    }

    /// <summary>Holds just these.</summary>
    public void Update(GlyphoraRenderMode mode, ReadOnlySpan<long> glyphKeys, ReadOnlySpan<long> colorKeys, ReadOnlySpan<long> fieldKeys)
    {
        glyph.Update(GlyphAtlas.GetInstance(mode), glyphKeys);
        color.Update(GlyphAtlas.Color, colorKeys);
        if (!fieldKeys.IsEmpty || field.Count > 0) field.Update(FieldAtlas, fieldKeys);
    }

    /// <summary>Forgets glyphs that the atlases have lost. True when there were any.</summary>
    public bool DropMissing() => glyph.DropMissing() | color.DropMissing() | field.DropMissing();

    public void ReleaseAll()
    {
        staging = false;
        glyph.ReleaseAll();
        color.ReleaseAll();
        field.ReleaseAll();
    }

    /// <summary>At the end of the text.</summary>
    public void Return()
    {
        staging = false;
        glyph.Return();
        color.Return();
        field.Return();
    }

    struct Tracker
    {
        /// <summary>One reference is held for each.</summary>
        PooledBuffer<long> current;
        /// <summary>While staging, what is staged and not held yet.</summary>
        PooledBuffer<long> previous;
        GlyphAtlas? atlas;

        public readonly int Count => current.count;

        public void BeginStaging() => previous.count = 0;

        public void Stage(long key)
        {
            if (stagingSeen.Add(key)) previous.Add(key);
        }

        public void Retain(GlyphAtlas? target, bool claim)
        {
            if (target != atlas) ReleaseAll();
            var kept = 0;
            foreach (var key in current.Span)
                if (claim ? stagingSeen.Remove(key) : stagingSeen.Contains(key)) current[kept++] = key;
                else atlas?.Release(key);
            current.count = kept;
            if (!claim) return;

            var added = 0;
            foreach (var key in previous.Span)
                if (stagingSeen.Contains(key)) previous[added++] = key;
            previous.count = added;
        }

        public void Commit(GlyphAtlas? target)
        {
            if (target != atlas || target is null) ReleaseAll();
            if (target is not null)
                foreach (var key in previous.Span)
                {
                    // A glyph that couldn't be drawn may come later, for another text. Who never held it must not let it go.
                    if (!target.TryGetEntry(key, out _)) continue;
                    target.AddRef(key);
                    current.Add(key);
                }
            atlas = target;
            previous.count = 0;
        }

        public void Update(GlyphAtlas? target, ReadOnlySpan<long> keys)
        {
            if (target is null)
            {
                ReleaseAll();
                return;
            }
            if (target == atlas && current.Span.SequenceEqual(keys)) return;

            // The new ones first: what stays must never be without a reference.
            foreach (var key in keys) target.AddRef(key);
            foreach (var key in current.Span) atlas?.Release(key);
            current.count = 0;
            current.EnsureCapacity(keys.Length);
            keys.CopyTo(current.data);
            current.count = keys.Length;
            atlas = target;
        }

        public void ReleaseAll()
        {
            foreach (var key in current.Span) atlas?.Release(key);
            current.count = 0;
            atlas = null;
        }

        public bool DropMissing()
        {
            var before = current.count;
            if (before == 0 || atlas is null) return false;
            var kept = 0;
            foreach (var key in current.Span)
                if (atlas.TryGetEntry(key, out _)) current[kept++] = key;
            current.count = kept;
            return kept < before;
        }

        public void Return()
        {
            ReleaseAll();
            current.Return();
            previous.Return();
        }
    }
}
