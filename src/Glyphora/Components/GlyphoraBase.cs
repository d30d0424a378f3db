using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// A text on a node. A setter only notes what must be redone; once a frame, while the canvases are rebuilt, all changed texts are processed
/// together (see <see cref="ChangedTexts"/>) and shown by the subclass.
/// </summary>
public abstract partial class GlyphoraBase : Graphic
{
    /// <summary>Squared distances below this are no change.</summary>
    internal const float NoDistance = 1e-10f;

    const float SmallestFontSize = 0.01f;

    [StateField(nameof(ApplySerializedTextChange))] string text = "";

    /// <summary>Goes before the fonts of the stack, which still help out. Where it is the first of a family there, bold and italic text has that one's faces.</summary>
    [StateProperty(nameof(ApplyFontAssetChange))] GlyphoraFont? font;
    [StateProperty(nameof(ApplyFontAssetChange))] GlyphoraFontStack? fontStack;
    [StateProperty(nameof(ApplyFontSizeChange))] float fontSize = 36;
    [StateProperty(nameof(MarkLayoutDirty))] bool wordWrap = true;

    /// <summary>Left, lower, right and upper distance of the text from its rectangle.</summary>
    [StateProperty(nameof(ApplyPaddingChange)), PaddingBox] Vector4 padding;
    [StateProperty(nameof(MarkPositionsDirty))] HorizontalAlignment horizontalAlignment;
    [StateProperty(nameof(MarkPositionsDirty))] VerticalAlignment verticalAlignment;

    /// <summary>Takes the largest font size that fits. With word wrap no word is ever cut, down to the smallest size.</summary>
    [StateProperty(nameof(ApplyShapingSizeChange))] bool autoSize;
    [StateProperty(nameof(ApplyMinFontSizeChange))] float minFontSize = 10;
    [StateProperty(nameof(ApplyMaxFontSizeChange))] float maxFontSize = 72;

    /// <summary>What auto-size may spend, in this order, before it takes a smaller font.</summary>
    [StateList(nameof(ApplyFitStepsChange), Owned = true, AllowNullItems = false)] TypedList<FitStep>? fitSteps;

    [StateList(nameof(ApplyStylesChange), Validator = nameof(ValidateStylesMutation), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)]
    StyledList<Style>? styles;
    [StateList(nameof(RefreshStylePresetBindings), AllowNullItems = false, AllowDuplicateReferences = false)] StyledList<StylePreset>? stylePresets;

    /// <summary>Off where the markup that the whole program knows would get in the way.</summary>
    [StateProperty(nameof(ApplyGlobalStylePresetUsageChange))] bool useGlobalStylePreset = true;
    [StateProperty(nameof(ApplyRenderModeChange))] GlyphoraRenderMode renderMode;

    // The parts of a text. It is set to characters (source), waits for its turn in a frame (Turn) and is taken through that step by step (Steps), with tools
    // that are there only while it is shown, and fitted into its box (fit).
    readonly TextSource source = new();
    private protected readonly TextTools tools;
    readonly TextSubscriptions subscriptions;
    readonly BoxFit fit;

    // Parts that most texts never need.
    internal TextPointers? pointers;
    internal TextViewport? viewport;
    internal TextTicker? ticker;
    StyleRuntimeSet? styleRuntime;
    LayerOrder? layerOrder;
    GlyphoraAttachments? attachments;

    protected GlyphoraBase()
    {
        tools = new(this);
        subscriptions = new(this);
        fit = new(this);
        Turn = new(this);
        Steps = new(this);
    }

    internal TextTurn Turn { get; }
    internal TextSteps Steps { get; }

    /// <summary>The colour of the text. Changing only its alpha fades what is there.</summary>
    public override Color Color
    {
        get => base.Color;
        set
        {
            var previous = base.Color;
            if (Vector4.DistanceSquared(previous, value) < NoDistance) return;
            base.Color = value;
            ApplyColorChange(previous);
        }
    }

    internal void ApplyColorChange(Color previous)
    {
        if (Color.WithAlpha(previous.A) != previous) SetAppearanceDirty();
        if (Color.A != previous.A) ApplyAlpha();
    }

    /// <summary>Whether spaces at the ends of lines count in measurements.</summary>
    public bool MeasureTrailingWhitespace
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            SetDirty(GlyphoraDirty.Layout);
        }
    }

    // What the text is processed with, while there is anything to process. A text that rests makes it anew for whoever asks.
    internal GlyphoraBuffers? Buffers => AwakeTools.Buffers;
    internal TextProcessor? TextProcessor => AwakeTools.Processor;
    internal GlyphoraFontProvider? FontProvider => AwakeTools.FontProvider;
    internal GlyphoraMeshGenerator? MeshGenerator => AwakeTools.MeshGenerator;

    /// <summary>The text stands in the world and on no canvas.</summary>
    public virtual bool IsWorldSpace => false;

    /// <summary>Null for a text without styles: then nothing in it is markup.</summary>
    public AttributeParser? AttributeParser => tools.Parser;

    public GlyphoraFont? PrimaryFont => Exists(font) ? font : Exists(fontStack) ? fontStack.PrimaryFont : null;

    /// <summary>The size that the text is shown in; with auto-size, the one that was found last. A text that is scrolled takes the smallest.</summary>
    public float CurrentFontSize => !autoSize ? fontSize : IsWindowed ? minFontSize : fit.FontSize > 0 ? fit.FontSize : maxFontSize;

    /// <summary>The size in which glyphs are measured. Layout scales them.</summary>
    internal float ShapingFontSize => autoSize ? maxFontSize : fontSize;

    /// <summary>Width and height of what was laid out last.</summary>
    public Vector2 ResultSize { get; private set; }

    /// <summary>The glyphs of the last layout.</summary>
    public ReadOnlySpan<PositionedGlyph> ResultGlyphs => Buffers is null ? default : Buffers.positionedGlyphs.Span;

    /// <summary>The part of the rectangle that the text fills. Where the padding is too large, an empty one hangs below the upper edge.</summary>
    public Rect GetPaddedRect() => ApplyPadding(Rect.Rect);

    internal Rect ApplyPadding(Rect outer)
    {
        var (width, height) = (Math.Max(outer.Width, 0), Math.Max(outer.Height, 0));
        var innerHeight = Math.Max(height - padding.Y - padding.W, 0);
        return new(
            (width > 0 ? outer.XMin : 0) + padding.X, (height > 0 ? outer.YMax : 0) - padding.W - innerHeight, Math.Max(width - padding.X - padding.Z, 0),
            innerHeight);
    }

    /// <summary>A service that others keep with this text, one of each type; it ends with the text.</summary>
    public T GetOrCreateAttachment<T>(Func<GlyphoraBase, T> factory) where T : class, IDisposable =>
        (attachments ??= new()).GetOrCreate(this, factory);

    public bool TryGetAttachment<T>([NotNullWhen(true)] out T? attachment) where T : class, IDisposable
    {
        attachment = null;
        return attachments?.TryGet(out attachment) == true;
    }

    // A text follows its own marks only.
    public override void Rebuild(CanvasStep step) { }
    public override void SetVerticesDirty() { }
    public override void SetMaterialDirty() { }

    /// <summary>Takes over the layout that was just made, and shows its mesh.</summary>
    internal void ShowLayout(TextProcessor processor)
    {
        ResultSize = new(processor.ResultWidth, processor.ResultHeight);
        (CommittedContentBounds, HasCommittedLayout) = (processor.LayoutBounds, true);
        if (Window is null) viewport?.FindTop(GetPaddedRect());
        UpdateRendering();
    }

    /// <summary>Shows the mesh that has just been made.</summary>
    private protected abstract void UpdateRendering();

    private protected abstract void ClearAllRenderers();

    /// <summary>Shows or hides what is drawn, as <see cref="IsVisible"/> says. The mesh stays.</summary>
    private protected abstract void ApplyVisibility();

    /// <summary>Takes over the colour's alpha. The mesh stays.</summary>
    private protected abstract void ApplyAlpha();

    /// <summary>Called last by every mark.</summary>
    private protected virtual void OnSetDirty(GlyphoraDirty flags) { }

    /// <summary>Lets go of what the subclass made for showing the text.</summary>
    private protected virtual void OnDeInit() { }

    void ApplyFontSizeChange(float previous, ref float current)
    {
        if (!CanonicalizeSize(previous, ref current)) return;
        if (autoSize) MarkLayoutDirty();
        else ApplyShapingSizeChange();
    }

    /// <summary>Modifiers have measured in the old size: lengths in pixels would grow with the text.</summary>
    void ApplyShapingSizeChange()
    {
        if (AttributeParser is { Spans.IsEmpty: false }) SetDirty(GlyphoraDirty.Text);
        else MarkLayoutDirty();
    }

    void ApplyMinFontSizeChange(float previous, ref float current)
    {
        if (CanonicalizeSize(previous, ref current) && autoSize) MarkLayoutDirty();
    }

    void ApplyMaxFontSizeChange(float previous, ref float current)
    {
        if (CanonicalizeSize(previous, ref current) && autoSize) ApplyShapingSizeChange();
    }

    /// <summary>For sizes that were written past their properties.</summary>
    internal void ApplySizeChanges(float previousSize, float previousMin, float previousMax, bool wasAutoSize)
    {
        ApplyFontSizeChange(previousSize, ref fontSize);
        ApplyMinFontSizeChange(previousMin, ref minFontSize);
        ApplyMaxFontSizeChange(previousMax, ref maxFontSize);
        if (autoSize != wasAutoSize) ApplyShapingSizeChange();
    }

    void ApplyPaddingChange(Vector4 previous, ref Vector4 current)
    {
        if (Vector4.DistanceSquared(previous, current) < NoDistance) current = previous;
        else MarkLayoutDirty();
    }

    void ApplyRenderModeChange()
    {
        if (TextProcessor is not null) TextProcessor.HasValidGlyphsInAtlas = false;
        SetAppearanceDirty();
    }

    /// <summary>Brings a font size into range. False when it is as good as the previous one, which then stays.</summary>
    static bool CanonicalizeSize(float previous, ref float current)
    {
        if (!(current >= SmallestFontSize)) current = SmallestFontSize;
        if (!AreClose(previous, current)) return true;
        current = previous;
        return false;
    }

    internal static bool AreClose(float a, float b) =>
        a == b || Math.Abs(a - b) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);
}
