using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

// The text in its box, and in any other that somebody asks about.
partial class GlyphoraBase
{
    OrderedEvent<LayoutWidthContext>? resolveLayoutWidth;

    /// <summary>Lets others make the lines wider or narrower than the box.</summary>
    public OrderedEvent<LayoutWidthContext> OnResolveLayoutWidth => resolveLayoutWidth ??= new();

    /// <summary>
    /// The height that the text would like to have, without its padding, as of its last layout. <see cref="MeasureText"/> tells that of a text that was just set.
    /// </summary>
    public float PreferredHeight => fit.PreferredHeight;

    /// <summary>Forgets lines and sizes, and marks nothing.</summary>
    public void InvalidateLayoutCache() => fit.Invalidate();

    /// <summary>The pipeline is at work, but not for what is shown.</summary>
    internal bool IsMeasuring { get; private set; }

    /// <summary>The size that a text would take, with its padding. What is shown stays as it is.</summary>
    public Vector2 MeasureText(in TextMeasureOptions options = default)
    {
        IsMeasuring = true;
        try
        {
            return Measure(options);
        }
        finally
        {
            IsMeasuring = false;
        }
    }

    /// <summary>Breaks the lines as in a box of another width.</summary>
    private protected void MeasureLines(float width)
    {
        IsMeasuring = true;
        try
        {
            EnsureLayoutComputed(width);
        }
        finally
        {
            IsMeasuring = false;
        }
    }

    Vector2 Measure(in TextMeasureOptions options)
    {
        var state = new TextMeasureState(options, this);
        if (!ValidateAndInitialize()) return state.PaddingSize;

        var processor = TextProcessor!;
        var flags = Turn.Dirty;
        var layout = processor.SnapshotLayout();
        var hadFirstPass = processor.HasValidFirstPassData;
        var needsFirstPass = options.text is not null || !hadFirstPass || !AreClose(Buffers!.shapingFontSize, state.ShapingFontSize);
        try
        {
            if (needsFirstPass)
            {
                // Modifiers read what they kept then, and no frame may have come yet.
                LayerOrder.Assign();
                var measured = options.text is null ? Steps.ReadCleanText() : Clean(options.text);
                processor.InvalidateFirstPassData();
                processor.EnsureFirstPass(measured, Steps.FirstPassSettings(state.ShapingFontSize));
            }
            else if (AttributeParser is { HasPendingReapply: true } parser)
            {
                processor.ResetFitAdjustments();
                parser.ReApplyPending();
            }
            return MeasureCore(options.maxWidth, options.maxHeight, state);
        }
        finally
        {
            if (needsFirstPass) processor.InvalidateFirstPassData();
            if (options.text is not null) Steps.IsParsed = false;
            if (hadFirstPass) Steps.DoFirstPass();
            else if (options.text is not null) ForgetMeasured();
            processor.RestoreLayout(layout);
            Turn.Dirty = flags;
        }
    }

    /// <summary>Nobody takes a text that was only measured for the component's own, which is empty or not yet shown.</summary>
    void ForgetMeasured()
    {
        Buffers!.Reset();
        Clean(RenderedText.Span);
    }

    /// <summary>Another text without its markup. The component's own must be parsed again after this.</summary>
    ReadOnlySpan<char> Clean(ReadOnlySpan<char> other)
    {
        if (AttributeParser is not { } parser) return other;
        parser.Parse(other, new(), isShown: false);
        return parser.CleanTextSpan;
    }

    Vector2 MeasureCore(float? maxWidth, float? maxHeight, in TextMeasureState state)
    {
        if (TextProcessor is not { HasValidFirstPassData: true } processor) return state.PaddingSize;
        var width = Math.Max((maxWidth ?? float.PositiveInfinity) - state.PaddingSize.X, 0);
        var (size, budgets) = (state.FontSize, FitBudgets.Identity);
        if (state.AutoSize)
        {
            var height = Math.Max((maxHeight ?? float.PositiveInfinity) - state.PaddingSize.Y, 0);
            size = fit.FindSize(state.MinFontSize, state.MaxFontSize, state.WordWrap, width, height, apply: false, out budgets);
        }
        return state.PaddingSize + processor.MeasureSizeCore(width, size, state.WordWrap, MeasureTrailingWhitespace, budgets);
    }

    internal float LayoutWidth(Rect box)
    {
        if (resolveLayoutWidth is not { HasSubscribers: true }) return box.Width;
        var context = new LayoutWidthContext { box = box, width = box.Width };
        resolveLayoutWidth.Invoke(ref context);
        return context.width;
    }

    internal bool HasFirstPass => TextProcessor is { HasValidFirstPassData: true };

    /// <summary>Shapes the text now, for a layout that can't wait for the frame.</summary>
    private protected void EnsureFirstPassComplete()
    {
        if (HasFirstPass || !HasContent || !ValidateAndInitialize()) return;
        PrepareForParallel();
        Steps.DoFirstPass();
    }

    /// <summary>Somebody has to know the text before the frame gets to it: an editor hands its document over.</summary>
    internal event Action? Reading;

    /// <summary>Reads a text that was just set, for somebody who has to know its characters before the frame gets to it.</summary>
    /// <param name="withLines">Also for somebody who then looks where they stand: the lines are still those of the text before.</param>
    internal void ReadNow(bool withLines)
    {
        if (IsProcessing) return;
        Reading?.Invoke();
        if (!IsRunning) ReadHidden();
        if (!Turn.IsAwaited) return;
        if (withLines) LayOutNow();
        else EnsureFirstPassComplete();
    }

    /// <summary>A text that nobody sees yet is read without being shaped or laid out.</summary>
    void ReadHidden()
    {
        if (!source.IsStale && (Window is not null || Steps.IsParsed)) return;
        EnsureAttributeParserCreated();
        ResolveSource();
        if (Window is null) Steps.ReadCleanText();
    }

    private protected void EnsureLayoutComputed() => EnsureLayoutComputed(LayoutWidth(GetPaddedRect()));

    private protected void EnsureLayoutComputed(float width)
    {
        if (HasFirstPass) fit.FitWidth(width);
        else fit.Reset();
    }

    private protected void EnsureLinesBroken()
    {
        if (!fit.HasLines) EnsureLayoutComputed();
    }

    /// <summary>Makes the text fit the rectangle that it has got.</summary>
    internal void EnsureLayoutFit()
    {
        Steps.CaptureBox();
        EnsureLayoutComputed(Steps.CapturedWidth);
        fit.FitHeight(Steps.CapturedWidth, Steps.CapturedRect.Height);
    }

    /// <summary>Lays the text out now, for somebody who has to know its lines before the frame gets to it.</summary>
    internal void LayOutNow()
    {
        EnsureFirstPassComplete();
        if (!HasFirstPass) return;
        EnsureLayoutFit();
        Steps.EnsurePositions();
    }

    internal TextProcessSettings CreateProcessSettings(float maxWidth, float maxHeight, float size, bool wrap)
    {
        var layout = LayoutSettings.Default;
        (layout.maxWidth, layout.maxHeight, layout.measureTrailingWhitespace) = (maxWidth, maxHeight, MeasureTrailingWhitespace);
        return new() { layout = layout, fontSize = size, baseDirection = TextDirection.Auto, enableWordWrap = wrap };
    }

    /// <summary>What a text is measured with.</summary>
    readonly struct TextMeasureState(in TextMeasureOptions options, GlyphoraBase text)
    {
        public float FontSize { get; } = AtLeastSmallest(options.fontSize ?? text.fontSize);
        public bool AutoSize { get; } = options.autoSize ?? text.autoSize;
        public float MinFontSize { get; } = AtLeastSmallest(options.minFontSize ?? text.minFontSize);
        public float MaxFontSize { get; } = AtLeastSmallest(options.maxFontSize ?? text.maxFontSize);
        public bool WordWrap { get; } = options.wordWrap ?? text.wordWrap;
        public Vector2 PaddingSize { get; } = ((Edges)(options.padding ?? text.padding)).Sum;

        public float ShapingFontSize => AutoSize ? MaxFontSize : FontSize;

        static float AtLeastSmallest(float size) => size >= SmallestFontSize ? size : SmallestFontSize;
    }

    /// <summary>Null before there are any.</summary>
    internal TypedList<FitStep>? LocalFitSteps => fitSteps;

    void ApplyFitStepsChange()
    {
        if (IsRunning) subscriptions.FollowFitSteps();
        MarkLayoutDirty();
    }
}
