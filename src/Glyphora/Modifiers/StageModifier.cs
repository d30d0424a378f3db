namespace Halvane;

/// <summary>A modifier that listens to stages of its text's pipeline while it is enabled.</summary>
public abstract class StageModifier : BaseModifier
{
    readonly List<Action> unsubscriptions = [];

    private protected TextProcessor Processor => Owner!.TextProcessor!;
    private protected GlyphoraMeshGenerator Generator => Owner!.MeshGenerator!;

    /// <summary>Calls <c>Listen</c> for each stage.</summary>
    private protected abstract void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator);

    private protected void Listen(OrderedEvent stage, Action callback, int order = 0)
    {
        stage.Subscribe(callback, order, StyleRank);
        unsubscriptions.Add(() => stage.Unsubscribe(callback));
    }

    private protected void Listen<T>(OrderedEvent<T> stage, OrderedEventHandler<T> callback, int order = 0) where T : struct
    {
        stage.Subscribe(callback, order, StyleRank);
        unsubscriptions.Add(() => stage.Unsubscribe(callback));
    }

    protected override void OnEnable()
    {
        // A text that isn't shown has no pipeline.
        if (Owner is { TextProcessor: { } processor, MeshGenerator: { } generator }) ListenToStages(processor, generator);
    }

    protected override void OnDisable()
    {
        foreach (var unsubscribe in unsubscriptions) unsubscribe();
        unsubscriptions.Clear();
    }
}
