namespace Halvane;

/// <summary>Tells every modifier of a text that draws something when its turn is: some behind the letters, the others one above the other.</summary>
sealed class LayerOrder(GlyphoraBase text)
{
    readonly List<ILayer> layers = [], fills = [];
    readonly List<BaseModifier> modifiers = [];

    // What the lists were made of.
    AttributeParser? parser;
    int styleRevision = -1;

    /// <summary>Before a mesh is made: also the moment for modifiers to capture what other threads can't see.</summary>
    public void Assign()
    {
        if (parser != text.AttributeParser || styleRevision != text.StyleGraphRevision) Collect();
        fills.Clear();
        var behind = 0;
        foreach (var layer in layers)
        {
            if (layer.RendersBehindFill) behind++;
            if (layer.ClaimsFill) fills.Add(layer);
        }
        var (next, front) = (-behind - 1, 0);
        foreach (var layer in layers)
        {
            var unfilled = layer.RendersBehindFill ? next++ : front;
            layer.LayerSequence = fills.Count == 0 && layer.RendersBehindFill ? unfilled : front++;
            if (layer is EffectModifier effect) effect.UnfilledSequence = unfilled;
        }
        foreach (var modifier in modifiers) modifier.PrepareForParallel();
        if (text.MeshGenerator is not { } generator) return;
        generator.fills = fills;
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
