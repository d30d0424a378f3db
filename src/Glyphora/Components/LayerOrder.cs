namespace Halvane;

/// <summary>Tells every modifier of a text that draws something when its turn is: some behind the letters, the others one above the other.</summary>
sealed class LayerOrder(GlyphoraBase text)
{
    readonly List<ILayer> layers = [];
    readonly List<BaseModifier> modifiers = [];

    // What the lists were made of.
    AttributeParser? parser;
    int styleRevision = -1;

    /// <summary>Before a mesh is made: also the moment for modifiers to capture what other threads can't see.</summary>
    public void Assign()
    {
        if (parser != text.AttributeParser || styleRevision != text.StyleGraphRevision) Collect();
        var (behind, claimsFill) = (0, false);
        foreach (var layer in layers)
        {
            if (layer.RendersBehindFill) behind++;
            claimsFill |= layer.ClaimsFill;
        }
        var (next, front) = (-behind - 1, 0);
        foreach (var layer in layers) layer.LayerSequence = !claimsFill && layer.RendersBehindFill ? next++ : front++;
        foreach (var modifier in modifiers) modifier.PrepareForParallel();
        if (text.MeshGenerator is not { } generator) return;
        generator.overlayBandStart = front;
        generator.overlayBias = behind + front + 1;
    }

    /// <summary>The chrome of the markup has other styles.</summary>
    public void Invalidate() => parser = null;

    public void Clear()
    {
        layers.Clear();
        modifiers.Clear();
        (parser, styleRevision) = (null, -1);
    }

    void Collect()
    {
        Clear();
        (parser, styleRevision) = (text.AttributeParser, text.StyleGraphRevision);
        if (parser is null) return;
        foreach (var style in text.RuntimeStyles.Styles)
            if (style is { Enabled: true, IsValid: true, Modifier: { } modifier }) Add(modifier);
        for (var i = 0; i < text.Projection.Chrome?.Count; i++)
            if (text.Projection.Chrome[i]?.Style is { } modifier) Add(modifier);
    }

    void Add(BaseModifier modifier)
    {
        modifiers.Add(modifier);
        AddLayers(modifier);
    }

    void AddLayers(BaseModifier modifier)
    {
        if (modifier is ILayer layer) layers.Add(layer);
        for (var i = 0; i < modifier.Children?.Count; i++)
            if (modifier.Children[i] is { } child) AddLayers(child);
    }
}
