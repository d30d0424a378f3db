namespace Halvane;

/// <summary>Changes how the glyphs of its ranges look, one by one, while the mesh is made. The glyphs stay where they are.</summary>
public abstract class GlyphModifier<T> : PooledAttributeModifier<T>, IModifierCommitChanges where T : struct
{
    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Appearance;

    /// <summary>When this is done to a glyph, compared with what others do to it.</summary>
    private protected virtual int GlyphCallbackOrder => 0;

    /// <summary>Changes one glyph. The value is never 0.</summary>
    protected virtual void OnGlyph(GlyphHandle glyph, T value) { }

    /// <summary>The same for those who need more of the generator.</summary>
    private protected virtual void OnGlyph(GlyphoraMeshGenerator generator, T value) => OnGlyph(new GlyphHandle(generator), value);

    /// <summary>Gives the characters of a range their value; 0 is none.</summary>
    protected void Fill(TextRange range, T value) => attribute!.FillRange(range, value);

    private protected sealed override AttributeChannel CreateChannel() => new Channel();

    sealed class Channel : AttributeChannel<T>
    {
        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator) =>
            Listen(generator.onGlyph, OnGlyph, ((GlyphModifier<T>)Provider!).GlyphCallbackOrder);

        void OnGlyph()
        {
            if (!EqualityComparer<T>.Default.Equals(CurrentValue, default)) ((GlyphModifier<T>)Provider!).OnGlyph(Generator, CurrentValue);
        }
    }
}
