namespace Halvane;

// A text too small to be read, such as a long document on a distant panel, is drawn as bars in place of its lines. Where they stand is known from the
// sizes of the blocks; of the text itself, a single block is processed.
partial class DocumentWindow
{
    /// <summary>Pixels that an em takes at least to be read.</summary>
    const float LegibilityFloorPixels = 3.5f;

    /// <summary>The least height of a bar, in pixels.</summary>
    const float LeastBarHeight = 2;

    /// <summary>How far the view may be zoomed before other bars are drawn.</summary>
    const float AcceptedZoom = 2;

    float pixelsPerUnit = float.PositiveInfinity;
    (double Top, double Bottom) barSpan;
    GlyphoraMeshGenerator? barGenerator;
    Action? emitBars;

    public bool IsGreeked { get; private set; }

    bool Greeks(float emPixels) => !text.IsDocumentHost && emPixels < LegibilityFloorPixels;

    float PixelsPerUnit => text.ProjectedEmPixels() / Math.Max(text.CurrentFontSize, 0.001f);

    void DecideGreeking()
    {
        SetGreeked(Greeks(text.ProjectedEmPixels()));
        pixelsPerUnit = PixelsPerUnit;
    }

    void SetGreeked(bool value)
    {
        if (value && !IsGreeked) text.FrameUpdated += FollowSize;
        else if (!value && IsGreeked) text.FrameUpdated -= FollowSize;
        IsGreeked = value;
        FollowGenerator(text.MeshGenerator);
    }

    /// <summary>A text may grow, as with a popup that arrives, while the same part of it is seen.</summary>
    void FollowSize()
    {
        if (!Greeks(text.ProjectedEmPixels()) || !HasSimilarSize) Invalidate();
    }

    /// <summary>Draws the bars with the text's meshes, also when it gets another generator.</summary>
    public void FollowGenerator(GlyphoraMeshGenerator? generator)
    {
        if (!IsGreeked) generator = null;
        if (generator == barGenerator) return;
        emitBars ??= EmitBars;
        barGenerator?.onMainPassComplete.Unsubscribe(emitBars);
        barGenerator = generator;
        generator?.onMainPassComplete.Subscribe(emitBars);
    }

    /// <summary>Called before other threads make the mesh.</summary>
    public void CaptureBarSpan()
    {
        barSpan = Widen(ShownBand);
        barSpan.Top = Math.Max(0, barSpan.Top);
    }

    bool CoversGreeked() => ShownBand is var (top, bottom) && Math.Max(0, top) >= barSpan.Top && bottom <= barSpan.Bottom && HasSimilarSize;

    /// <summary>The bars still do.</summary>
    bool HasSimilarSize => PixelsPerUnit is var current && current <= pixelsPerUnit * AcceptedZoom && pixelsPerUnit <= current * AcceptedZoom;

    void EmitBars()
    {
        if (FirstBlock < 0 || text is not { MeshGenerator: { } generator, FontProvider: { PrimaryFont: { } font } fonts, Buffers: { } buffers }) return;
        var box = generator.rectOffset;
        var cluster = text.ResultGlyphs.IsEmpty ? 0 : text.ResultGlyphs[0].cluster;
        var variation = buffers.ResolveVarHash48(fonts.PrimaryFontId, font);
        double lineHeight = Math.Max(estimate.lineHeight, 0.001f), least = LeastBarHeight / Math.Max(pixelsPerUnit, 1e-6f);
        var linesPerBar = Math.Max(1, (int)Math.Ceiling(least / lineHeight));

        // Blocks thinner than a bar share one.
        var (sharedTop, sharedHeight, sharedWidth) = (0d, 0d, 0d);
        var last = Document.BlockAtY(barSpan.Bottom);
        for (var i = Document.BlockAtY(barSpan.Top); i <= last; i++)
        {
            var (top, height, width) = (Document.BlockTop(i), Document.BlockHeight(i), Math.Min(Document.BlockWidth(i), box.Width));
            if (!(height > 0 && width > 0)) continue;
            if (height < least)
            {
                if (sharedHeight == 0) sharedTop = top;
                (sharedHeight, sharedWidth) = (top + height - sharedTop, Math.Max(sharedWidth, width));
                if (sharedHeight >= least) DrawShared();
                continue;
            }
            DrawShared();
            var lines = Math.Max(1, (int)Math.Round(height / lineHeight));
            for (var line = 0; line < lines; line += linesPerBar) Draw(top + lineHeight * line, lineHeight * Math.Min(linesPerBar, lines - line), width);
        }
        DrawShared();

        void DrawShared()
        {
            if (sharedHeight > 0) Draw(sharedTop, sharedHeight, sharedWidth);
            (sharedHeight, sharedWidth) = (0, 0);
        }

        void Draw(double top, double height, double width)
        {
            var middle = box.YMax - (float)(top - Top + height / 2);
            LineRenderHelper.DrawSemanticLine(generator, fonts, box.XMin, box.XMin + (float)width, middle, cluster, variation, (float)height / 2);
        }
    }
}
