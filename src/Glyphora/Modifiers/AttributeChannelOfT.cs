namespace Halvane;

/// <summary>A channel that listens to stages of the text's pipeline while it has holders.</summary>
abstract class AttributeChannel<T> : AttributeChannel
{
    readonly List<(OrderedEvent Stage, Action Callback)> subscriptions = [];
    int rank;

    protected PooledArrayAttribute<T> attribute = null!;

    protected GlyphoraMeshGenerator Generator => glyphora!.MeshGenerator!;

    /// <summary>Calls <see cref="Listen"/> for each stage.</summary>
    protected abstract void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator);

    protected void Listen(OrderedEvent stage, Action callback, int order = 0)
    {
        stage.Subscribe(callback, order, rank);
        subscriptions.Add((stage, callback));
    }

    protected sealed override void OnActivate()
    {
        attribute = buffers!.GetAttributeData<PooledArrayAttribute<T>>(Key!)!;
        // A text that isn't shown has no pipeline.
        if (glyphora is not { TextProcessor: { } processor, MeshGenerator: { } generator }) return;
        rank = glyphora.AttributeParser?.RankOfKind(Provider!) ?? 0;
        ListenToStages(processor, generator);
    }

    /// <summary>Nothing may show what nobody writes any more.</summary>
    protected override void OnDeactivate()
    {
        StopListening();
        attribute.ClearAll();
    }

    protected void StopListening()
    {
        foreach (var (stage, callback) in subscriptions) stage.Unsubscribe(callback);
        subscriptions.Clear();
    }

    /// <summary>The value of the glyph that the generator is at; 0 for none.</summary>
    protected T CurrentValue => ValueAt(Generator.currentCluster);

    protected T ValueAt(int cluster) => (uint)cluster < (uint)attribute.Count ? attribute[cluster] : default!;
}
