using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// Captures the batched surfaces under a node of the world, which are then seen only through the presenter. A capture inside another is
/// drawn there by its presenter. The picture lies in the node's XY plane.
/// </summary>
public sealed partial class WorldGroupCapture : GroupCapture
{
    static readonly Dictionary<Node, WorldGroupCapture> roots = [];

    readonly Node root;
    readonly IWorldBatchSource presenter;
    readonly CaptureScope scope;
    readonly Action completed;
    readonly WorldBatcher batcher;
    readonly Dictionary<IWorldBatchSource, WorldCaptureSource> sources = [];
    readonly List<WorldCaptureSource> draws = [];
    int membershipRevision;

    /// <param name="root">What is captured. The capture ends with it.</param>
    /// <param name="presenter">Shows the result, and is itself left out.</param>
    /// <param name="bounds">How far the effect's output reaches.</param>
    /// <param name="requiredInput">The input that a part of the output is made from.</param>
    /// <param name="completed">Called before each camera draws, when the picture is drawn or has failed, to give it to the presenter.</param>
    /// <param name="scope">How much of the root.</param>
    public WorldGroupCapture(
        Node root, IWorldBatchSource presenter, Func<Rect> bounds, Func<Rect, Rect> requiredInput, Action completed,
        CaptureScope scope = CaptureScope.ThisObjectAndChildren)
        : base("World group", bounds, requiredInput ?? throw new ArgumentNullException(nameof(requiredInput)))
    {
        if (!EngineObject.Exists(root)) throw new ArgumentNullException(nameof(root));
        ArgumentNullException.ThrowIfNull(presenter);
        ArgumentNullException.ThrowIfNull(completed);
        if (!roots.TryAdd(root, this)) throw new ArgumentException("The root already owns a world group capture.", nameof(root));
        (this.root, this.presenter, this.completed, this.scope, batcher) = (root, presenter, completed, scope, WorldBatcher.Shared);
        if (roots.Count == 1) WorldBatcher.Prepared += RenderAll;
        Open();
    }

    public override Node Owner => root;

    /// <summary>Multiplies the density of pixels that is asked for.</summary>
    public float ResolutionScale { get; set; } = 1;

    private protected override void Release()
    {
        BeginCollecting();
        ReleaseUncollected();
        roots.Remove(root);
        if (roots.Count == 0) WorldBatcher.Prepared -= RenderAll;
    }

    private protected override void Fail(Exception error)
    {
        base.Fail(error);
        batcher.ClearRenderData(presenter);
        Log.Exception(error, root);
    }

    /// <summary>The capture whose picture a draw shows.</summary>
    static WorldGroupCapture? Producer(WorldCaptureSource draw) =>
        roots.TryGetValue(draw.Component.Node, out var capture) && capture.presenter == draw.Source ? capture : null;

    void Collect()
    {
        BeginCollecting();
        if (scope != CaptureScope.Children) CollectSources(root);
        if (scope != CaptureScope.ThisObject) CollectChildren(root);
        ReleaseUncollected();
        draws.Sort(static (a, b) => Place(a).CompareTo(Place(b)));

        static (int, int, long) Place(WorldCaptureSource draw) =>
            (draw.Source.SortingLayerID, draw.Source.SortingOrder, draw.Component.InstanceId);
    }

    void BeginCollecting()
    {
        membershipRevision++;
        draws.Clear();
    }

    void ReleaseUncollected()
    {
        foreach (var (source, held) in sources)
        {
            if (held.MembershipRevision == membershipRevision) continue;
            sources.Remove(source);
            held.Dispose();
        }
    }

    void CollectChildren(Node node)
    {
        for (var i = 0; i < node.Children.Count; i++)
        {
            if (node.Children[i] is not { ActiveInHierarchy: true } child) continue;
            // What another capture takes is shown by its presenter.
            var nested = roots.GetValueOrDefault(child);
            if (nested is null or { scope: CaptureScope.Children }) CollectSources(child);
            if (nested is not null) Add(nested.presenter);
            if (nested is null or { scope: CaptureScope.ThisObject }) CollectChildren(child);
        }
    }

    void CollectSources(Node node)
    {
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is { IsActiveAndEnabled: true } component and IWorldBatchSource source && source != presenter)
                Add(source);
    }

    void Add(IWorldBatchSource source)
    {
        if (!sources.TryGetValue(source, out var held)) sources[source] = held = new(batcher, source);
        if (held.MembershipRevision != membershipRevision) draws.Add(held);
        held.MembershipRevision = membershipRevision;
    }
}
