using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>A text on a node.</summary>
[Unfinished("keeps styles and services and collects what is dirty; shows no text yet")]
public abstract partial class GlyphoraBase : Graphic
{
    [StateList(nameof(MarkTextDirty), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)] StyledList<Style>? styles;
    [StateList(nameof(MarkTextDirty), AllowDuplicateReferences = false)] StyledList<StylePreset>? stylePresets;
    [StateProperty(nameof(MarkTextDirty))] bool useGlobalStylePreset = true;

    GlyphoraAttachments? attachments;

    /// <summary>First step when a new mesh is shown: for those who hold what the observers of <see cref="Committed"/> will ask for.</summary>
    public event Action<GlyphoraCommitChanges>? CommitFinalizing;

    /// <summary>A new mesh is shown.</summary>
    public event Action<GlyphoraCommitChanges>? Committed;

    /// <summary>All that was made for showing the text is about to be released.</summary>
    public event Action? Deinitializing;

    /// <summary>Gets null when there is no generator any more.</summary>
    internal event Action<GlyphoraMeshGenerator?>? MeshGeneratorChanged;

    public AttributeParser? AttributeParser { get; internal set; }
    internal GlyphoraBuffers? Buffers { get; set; }

    internal GlyphoraMeshGenerator? MeshGenerator
    {
        get;
        set
        {
            field = value;
            MeshGeneratorChanged?.Invoke(value);
        }
    }

    public float CurrentFontSize => 36;
    public bool MeasureTrailingWhitespace { get; set; }

    /// <summary>The glyphs of the last layout.</summary>
    public ReadOnlySpan<PositionedGlyph> ResultGlyphs => Buffers is null ? default : Buffers.positionedGlyphs.Span;

    /// <summary>Where the mesh stands on the component.</summary>
    internal Vector2 MeshLocalOffset { get; set; }

    /// <summary>Grows whenever the set of styles is another one.</summary>
    internal int StyleGraphRevision { get; set; }

    /// <summary>The program's own preset, if the text uses it.</summary>
    internal StylePreset? GlobalStylePreset => null;

    public GlyphoraDirty CurrentDirtyFlags { get; private set; }
    public GlyphoraCommitChanges ScheduledCommitChanges { get; private set; }

    public void SetDirty(GlyphoraDirty flags) => SetDirty(flags, DefaultCommitChanges(flags));

    /// <param name="flags">What must be redone.</param>
    /// <param name="changes">What observers will see of it.</param>
    public void SetDirty(GlyphoraDirty flags, GlyphoraCommitChanges changes)
    {
        if (flags == GlyphoraDirty.None) return;
        if (changes == GlyphoraCommitChanges.None)
            throw new ArgumentException("A dirty pipeline pass must declare an observable change.", nameof(changes));
        CurrentDirtyFlags |= flags;
        ScheduledCommitChanges |= changes;
    }

    public T GetOrCreateAttachment<T>(Func<GlyphoraBase, T> factory) where T : class, IDisposable =>
        (attachments ??= new()).GetOrCreate(this, factory);

    public bool TryGetAttachment<T>([NotNullWhen(true)] out T? attachment) where T : class, IDisposable
    {
        attachment = null;
        return attachments?.TryGet(out attachment) == true;
    }

    internal void Commit()
    {
        var changes = ScheduledCommitChanges;
        (CurrentDirtyFlags, ScheduledCommitChanges) = (GlyphoraDirty.None, GlyphoraCommitChanges.None);
        CommitFinalizing?.Invoke(changes);
        Committed?.Invoke(changes);
    }

    internal void Deinitialize() => Deinitializing?.Invoke();

    protected override void OnDestroyed()
    {
        Deinitialize();
        attachments?.Dispose();
        attachments = null;
        ReleaseDocument();
        base.OnDestroyed();
    }

    void MarkTextDirty() => SetDirty(GlyphoraDirty.Text);

    static GlyphoraCommitChanges DefaultCommitChanges(GlyphoraDirty flags)
    {
        if ((flags & GlyphoraDirty.FullRebuild) != 0) return GlyphoraCommitChanges.All;
        var mesh = GlyphoraCommitChanges.GlyphGeometry | GlyphoraCommitChanges.Appearance;
        return (flags & (GlyphoraDirty.Layout | GlyphoraDirty.Positions)) != 0 ? GlyphoraCommitChanges.Layout | mesh : mesh;
    }
}
