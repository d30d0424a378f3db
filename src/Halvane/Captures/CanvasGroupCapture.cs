using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// Captures a part of a canvas, which is then seen only through the presenter; or what lies behind that part, which stays. A capture inside
/// another is drawn there by its presenter, and of several on one source each takes the presenter of the one before. The picture lies in
/// the plane of the root canvas.
/// </summary>
public sealed partial class CanvasGroupCapture : GroupCapture
{
    static readonly List<CanvasGroupCapture> captures = [];

    /// <summary>The chain of captures at a node, in their order.</summary>
    static readonly Dictionary<Node, List<CanvasGroupCapture>> roots = [];

    static readonly Dictionary<Graphic, CanvasGroupCapture> presenters = [];

    readonly Node source, rootKey;
    readonly Graphic presenter;
    readonly Graphic? underlay;
    readonly CaptureScope scope;
    readonly int order;
    readonly bool beforeSource;
    readonly Action completed;
    readonly Func<Rect, Rect>? presentationBounds;
    readonly CanvasCaptureBatcher batches = new();

    /// <param name="source">What is captured.</param>
    /// <param name="presenter">Shows the result, and is itself left out. Dispose the capture before destroying either.</param>
    /// <param name="bounds">How far the effect's output reaches.</param>
    /// <param name="completed">Called in each frame when the picture is drawn or has failed, to give it to the presenter.</param>
    /// <param name="scope">How much of the source.</param>
    /// <param name="order">The place in the source's chain.</param>
    /// <param name="requiredInput">The input that a part of the output is made from.</param>
    /// <param name="beforeSource">Captures all that is drawn before the source instead.</param>
    /// <param name="underlay">Drawn first.</param>
    /// <param name="presentationBounds">Where the presenter shows an output of those bounds.</param>
    public CanvasGroupCapture(
        UiRect source, Graphic presenter, Func<Rect> bounds, Action completed, CaptureScope scope = CaptureScope.ThisObjectAndChildren, int order = 0,
        Func<Rect, Rect>? requiredInput = null, bool beforeSource = false, Graphic? underlay = null, Func<Rect, Rect>? presentationBounds = null)
        : base("Canvas group", bounds, requiredInput)
    {
        if (!EngineObject.Exists(source)) throw new ArgumentNullException(nameof(source));
        if (!EngineObject.Exists(presenter)) throw new ArgumentNullException(nameof(presenter));
        ArgumentNullException.ThrowIfNull(completed);
        (this.source, this.presenter, this.completed, this.scope, this.order) = (source.Node, presenter, completed, scope, order);
        (this.beforeSource, this.underlay, this.presentationBounds) = (beforeSource, underlay, presentationBounds);
        rootKey = beforeSource ? presenter.Node : source.Node;

        if (presenters.ContainsKey(presenter))
            throw new ArgumentException("The graphic already presents a Canvas group capture.", nameof(presenter));
        var chain = roots.GetValueOrDefault(rootKey) ?? [];
        if (chain.Exists(other => other.order == order))
            throw new ArgumentException("The source already has a capture with this composition order.", nameof(order));

        if (captures.Count == 0) GameHost.Current.Loop.Captures.Add(RenderAll);
        captures.Add(this);
        chain.Insert(chain.Count(other => other.order < order), this);
        (roots[rootKey], presenters[presenter]) = (chain, this);
        Open();
    }

    public override Node Owner => source;
    public RenderTarget? Texture => Frame.Texture;
    public RasterLayout Layout => Frame.Layout;

    /// <summary>What the picture covers, in the source's space; empty without one.</summary>
    public Rect Rect { get; private set; }

    // From the source's space, as it lay when the picture was drawn.
    public Matrix4x4 LocalToPlane { get; private set; } = Matrix4x4.Identity;
    public Matrix4x4 LocalToTexture => LocalToPlane * Layout.PlaneToTexture;

    /// <summary>The root canvas of the presenter, while that is shown on one.</summary>
    Canvas? Canvas => presenter is { IsDestroyed: false, IsActiveAndEnabled: true } ? presenter.Canvas?.RootCanvas : null;

    private protected override void Release()
    {
        captures.Remove(this);
        presenters.Remove(presenter);
        roots[rootKey].Remove(this);
        if (roots[rootKey].Count == 0) roots.Remove(rootKey);
        if (captures.Count == 0) GameHost.Current.Loop.Captures.Remove(RenderAll);
        BeginCollecting();
        ReleaseUncollected();
        batches.Dispose();
    }

    private protected override void Fail(Exception error)
    {
        base.Fail(error);
        Log.Exception(error, presenter);
    }
}
