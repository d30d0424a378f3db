using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;

namespace Halvane.Tests.Modifiers;

/// <summary>A text component without anything to show.</summary>
sealed partial class TestText : GlyphoraBase, IStyleChangeSink
{
    static readonly FixedRangeSource s_source = new();
    static readonly RangeAttribution s_attribution = new(s_source, new(s_source.RuntimeId, new(1)), null, null, new(1));

    public TestText()
    {
        tools.Buffers = new();
        tools.Parser = new(this);
        Commit();
    }

    public Vector2 Offset { get; set; }
    internal override Vector2 MeshLocalOffset => Offset;

    /// <summary>Reads a text with markup and applies the styles to it.</summary>
    public void Show(string markup)
    {
        foreach (var style in Styles) style.SetChangeSink(this);
        AttributeParser!.ReconcileStyles(Styles);
        AttributeParser.Parse(markup, new());
        AttributeParser.Apply();
        Commit();
    }

    public void MarkStyleChanged(in StylePresetChange change) => GlyphoraModifierInvalidation.MarkModifierDirty(this, change.Modifier, change.Flags);

    /// <summary>Applies a modifier to a range with these parameters.</summary>
    public static void Apply(BaseModifier modifier, string parameters = "", int cycle = 1) => modifier.Apply(
        new(s_attribution, new(new(1), new(0, 1)), ModifierParameters.Explicit(parameters)), cycle);

    /// <summary>As if a new mesh were shown.</summary>
    public void Commit()
    {
        Turn.Begin();
        Steps.CompleteCommit();
        Turn.End();
        Turn.Dirty = GlyphoraDirty.None;
    }

    public void Deinitialize() => DeInit(isDestroying: false);

    public void UseGenerator(GlyphoraMeshGenerator? generator) => tools.SetMeshGenerator(generator);

    private protected override void UpdateRendering() { }
    private protected override void ClearAllRenderers() { }
    private protected override void ApplyVisibility() { }
    private protected override void ApplyAlpha() { }
    private protected override Camera? ResolveEventCamera(PointerEventData eventData) => null;

    /// <summary>What must be redone since the last time.</summary>
    public GlyphoraDirty TakeDirty()
    {
        var flags = CurrentDirtyFlags;
        Commit();
        return flags;
    }
}
