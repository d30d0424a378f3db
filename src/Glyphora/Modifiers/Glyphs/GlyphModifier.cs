namespace Halvane;

/// <summary>Changes how the glyphs of its ranges look, one by one, while the mesh is made. The glyphs stay where they are.</summary>
public abstract class GlyphModifier<T> : PooledAttributeModifier<T>, IModifierCommitChanges where T : struct
{
    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Appearance;

    /// <summary>When this is done to a glyph, compared with what others do to it.</summary>
    private protected virtual int GlyphCallbackOrder => 0;

    /// <summary>Changes the glyph that the generator is at. The value is never 0.</summary>
    private protected abstract void OnGlyph(GlyphoraMeshGenerator generator, T value);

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
