using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Joins a text to what scrolls it from outside: tells it which part is seen, and scrolls when it wants a range or a place to be.</summary>
[StateHierarchy]
public abstract partial class RangeViewportAdapter : Component
{
    /// <summary>By default the one on the same node.</summary>
    [StateProperty(nameof(ApplyTextChange))] GlyphoraBase? text;

    protected bool IsBound { get; private set; }

    protected GlyphoraBase ValidText => Exists(text) ? text
        : throw new InvalidOperationException($"{GetType().Name} requires a Glyphora component on the same {nameof(Node)} or in its Text slot.");

    public void Reveal(RangeScrollRequest request)
    {
        if (request.Text != ValidText) throw new ArgumentException("The request belongs to another Glyphora component.", nameof(request));
        RevealRange(request);
    }

    public void RefreshVisibleWindow() => ValidText.VisibleWindow = ResolveVisibleWindow();

    protected abstract void RevealRange(in RangeScrollRequest request);

    /// <summary>In the text's own space.</summary>
    protected abstract Rect ResolveVisibleWindow();

    /// <summary>By a distance in the text, y pointing down.</summary>
    protected abstract void ScrollViewport(double dx, double dy);

    protected void RefreshViewport()
    {
        if (IsBound) RefreshVisibleWindow();
    }

    protected override void OnEnabled()
    {
        if (!Exists(text)) Text = Node.GetComponent<GlyphoraBase>();
        Bind(ValidText);
    }

    protected override void OnDisabled()
    {
        if (IsBound) Unbind(text);
    }

    void ApplyTextChange(GlyphoraBase? previous, GlyphoraBase? current)
    {
        if (!IsBound) return;
        if (!Exists(current)) throw new InvalidOperationException($"{GetType().Name} requires a Glyphora component.");
        // The new text may refuse; the old one is still bound then.
        current.ViewportScroll = ScrollViewport;
        if (Exists(previous) && previous.ViewportScroll == ScrollViewport) Unbind(previous);
        Bind(current);
    }

    void Bind(GlyphoraBase bound)
    {
        bound.ViewportScroll = ScrollViewport;
        var interactions = GlyphoraInteractions.For(bound);
        interactions.ScrollIntoViewRequested -= Reveal;
        interactions.ScrollIntoViewRequested += Reveal;
        bound.PivotChanged -= RefreshVisibleWindow;
        bound.PivotChanged += RefreshVisibleWindow;
        IsBound = true;
        RefreshVisibleWindow();
    }

    void Unbind(GlyphoraBase? bound)
    {
        IsBound = false;
        if (!Exists(bound)) return;
        if (GlyphoraInteractions.TryGet(bound, out var interactions)) interactions.ScrollIntoViewRequested -= Reveal;
        bound.PivotChanged -= RefreshVisibleWindow;
        (bound.ViewportScroll, bound.VisibleWindow, bound.ProjectedScaleOverride) = (null, null, float.NaN);
    }
}
