/*
 * Turns a range of code points into decoration output. The setters and the change callbacks all
 * end in Repaint, which clears the old output, resolves the presentation's paint and style, and
 * lets the builder write the shapes from the shared geometry index. The geometry is retained from
 * construction until Dispose, which also ends the subscriptions.
 */
namespace Halvane;

/// <summary>Paints one range of a text as a highlight, and again whenever its presentation or a swatch that this names changes.</summary>
sealed class SelectionHighlightLayer : IDisposable
{
    readonly GlyphoraBase text;
    readonly RangeGeometryIndex geometry;
    readonly RangeDecorationOutput output;
    readonly PaintResolver paintResolver = new();
    readonly HighlightDecorationBuilder builder = new();
    HighlightPresentation presentation;

    /// <summary>In rendered code points.</summary>
    (int Start, int End) range;
    /// <summary>
    /// The geometry's version at the last completed build, by which SetRange tells whether the same
    /// range has to be painted again.
    /// </summary>
    int geometryVersion;
    bool disposed;

    public SelectionHighlightLayer(GlyphoraBase text, HighlightPresentation presentation)
    {
        (this.text, this.presentation) = (text, presentation);
        (geometry, output) = (RangeGeometryIndex.For(text), new(text, RangeDecorationPriorities.Selection));
        geometry.Retain(exactGlyphs: false);
        presentation.Changed += OnPresentationChanged;
    }

    public HighlightPresentation Presentation
    {
        get => presentation;
        set
        {
            ObjectDisposedException.ThrowIf(disposed, this);
            // Unsubscribing first leaves exactly one subscription even if the same presentation is
            // assigned again.
            presentation.Changed -= OnPresentationChanged;
            (presentation = value).Changed += OnPresentationChanged;
            Repaint();
        }
    }

    public void SetRange(int start, int end)
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        // The range alone is not enough: 3 to 8 set twice is rebuilt if the geometry's version
        // changed in between.
        if ((start, end) == range && geometryVersion == geometry.Version) return;
        range = (start, end);
        Repaint();
    }

    public void Clear()
    {
        if (range == default) return;
        range = default;
        Repaint();
    }

    public void Repaint()
    {
        // A callback that comes after disposal ends here quietly, whereas SetRange and the
        // Presentation setter throw.
        if (disposed) return;
        output.Clear();
        paintResolver.ResetResolution();
        // The old output is already gone here, so Clear only has to reset the range to (0, 0).
        if (range.Start >= range.End) return;

        paintResolver.Watch(presentation.Provider, Repaint);
        paintResolver.PrepareForParallel(presentation.Provider);
        var noParameters = new ParameterReader("");
        if (!paintResolver.TryResolveLeading(ref noParameters, presentation.Paint, out var paint, out var rampRow)) paint = TextPaint.Solid(HighlightPresentation.DefaultColor);
        var style = presentation.Resolve(ref noParameters, paint, text.CurrentFontSize);

        var writer = output.Begin();
        try
        {
            builder.Build(geometry, range.Start, range.End, text.CurrentFontSize, style, rampRow, ref writer);
            output.Complete(ref writer);
            geometryVersion = geometry.Version;
        }
        catch
        {
            // Nothing is left half drawn.
            output.Complete(ref writer);
            // The writer is completed before this, as on the normal path; the caller still gets
            // the exception.
            output.Clear();
            throw;
        }
    }

    public void Dispose()
    {
        if (disposed) return;
        disposed = true;
        presentation.Changed -= OnPresentationChanged;
        paintResolver.Unwatch();
        paintResolver.ResetResolution();
        paintResolver.ReleaseSource();
        builder.Dispose();
        output.Dispose();
        // Matches the Retain in the constructor, with the same flag.
        geometry.Release(exactGlyphs: false);
    }

    void OnPresentationChanged(IStateChangeSource source, in StateChange change) => Repaint();
}
